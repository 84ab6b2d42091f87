// A scene that the player only watches, such as a blast or a theft. Its window has only a countdown and a
// button that skips the scene.
//   _windows.Window<CutsceneManager, Cutscene>().Fire({.Begin = [this] { Burn(); }, .Length = 4});
#pragma once

#include "engine/scene/Tween.hpp"
#include "game/hud/ScreenEffects.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::story {

struct Cutscene {
  int Count = 0;         // seconds that are counted down first
  ui::Action Begin;      // runs after the countdown, unless the player skips that
  double Length = 0;     // seconds from `Begin` on
  ui::Action End;        // runs once, however the scene ends: by itself, skipped or cut short
  bool IsFilmed = true;  // has its own camera, so the screen darkens at the end
};

class SkipWindow : public ui::AbstractWindowPrefab {
 public:
  void Listen(const ui::Action& onSkip) { ListenToClose(onSkip); }
  void ShowCounter(int number);
  void DisableCounter() { _counterText->Owner().SetActive(false); }

 private:
  engine::Ref<engine::Label> _counterText;
  FIELDS(SkipWindow, _counterText)
};

class CutsceneManager : public ui::AbstractWindowManager<SkipWindow>, public ui::IOpen<Cutscene> {
 public:
  void Open(Cutscene scene) override;
  void Show() override;
  void Listen() override;
  void Unlisten() override;
  void Hide(ui::Action onComplete) override;

 private:
  void OnOver();
  void Leave();
  void LeaveNow();

  engine::Ref<hud::Shading> _shading = engine::Bound();
  Cutscene _scene;
  engine::RunningTween _steps;
  bool _isOver = false, _isListening = false;
};

}  // namespace game::story
