// The window for the end of the lessons, and the one that announces the sandbox.
#pragma once

#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Loading.hpp"
#include "game/core/Statistics.hpp"
#include "game/hud/QuietMomentQueue.hpp"
#include "game/map/IslandUnlocks.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowKeys.hpp"

namespace game::analytics {
class AnalyticsPoldra;
class SocialAnalytics;
}  // namespace game::analytics

namespace game::windows {

class EndTutorWindow : public ui::SlidingWindowPrefab, public ui::IHasDefaultButton {
 public:
  /// Closes only by its button, since a press beside the window is too easily made.
  void Listen(const ui::Action& onClose) { ListenTo(_okButton, onClose); }
  void SetText(const std::string& text) { _text->SetText(text); }
  ui::UISimpleButton* DefaultButton() const override { return _okButton; }

 private:
  engine::Ref<ui::UISimpleButton> _okButton;
  engine::Ref<engine::Label> _text;
  FIELDS(EndTutorWindow, _okButton, _text)
};

class EndTutorWindowManager : public ui::AbstractWindowManager<EndTutorWindow>,
                              public ui::IPopUp,
                              public ui::IPausesTime {
 public:
  void Show() override;
  void Listen() override { _view->Listen(OnBack()); }

 private:
  /// Names the islands that are open now, the next ones, and what those need.
  std::string GetText() const;

  const map::IslandUnlocks& _islands = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  analytics::SocialAnalytics& _social = engine::Bound();
  construction::ReplaceSignals& _replace = engine::Bound();
};

class SandboxWindow : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onClose, const ui::Action& onPlay);

 private:
  engine::Ref<ui::UISimpleButton> _playButton;
  FIELDS(SandboxWindow, _playButton)
};

class SandboxWindowManager : public ui::AbstractWindowManager<SandboxWindow>,
                             public ui::IPopUp,
                             public ui::IPausesTime {
 public:
  void Show() override;
  void Listen() override;

 private:
  void OnPlay();

  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  construction::ReplaceSignals& _replace = engine::Bound();
  core::Loading& _loading = engine::Bound();
};

/// Tells of the sandbox once the player's level opens it.
class SandboxAdvStarter {
 public:
  SandboxAdvStarter();

 private:
  void OnStatistics(const std::string& key, int amount);

  ui::WindowsController& _windows = engine::Bound();
  hud::QuietMomentQueue& _quietMoments = engine::Bound();
};

}  // namespace game::windows
