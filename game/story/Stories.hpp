// Small slide shows: a picture, a line, and on to the next. To show one, fire `StoryStart` with its name. The
// statistic "<name>.done" tells that it has been seen.
#pragma once

#include "game/story/Dialogs.hpp"

namespace game::story {

struct StoryStart : engine::Signal<std::string> {};

/// A slide show. Its texts are `<Uid>.Header`, `<Uid>.Step00` and so on.
struct Storie {
  struct Step {
    std::string Uid, Icon;  // `Icon`: the name of a large picture
    FIELDS(Step, Uid, Icon)
  };

  std::string Uid;
  std::vector<Step> Steps;
  FIELDS(Storie, Uid, Steps)
};

class Stories {
 public:
  const Storie* GetStorie(const std::string& uid) const;  // null for an unknown uid

 private:
  std::vector<Storie> _stories;
  FIELDS(Stories, _stories)
};

/// Shows the last slide show that was asked for, once the player has had nothing open for a moment.
class StoryManager : public core::IStepable {
 public:
  StoryManager();

  bool IsPaused() const override { return !_story || _state != core::ScreenState::None; }
  void Step() override;

 private:
  void OnStart(const std::string& uid);
  void OnScreenState(core::ScreenState state) { _state = state; }

  const Stories& _stories = engine::Bound();
  ui::WindowsOpenSequencer& _windows = engine::Bound();
  const Storie* _story = nullptr;  // the slide show that waits
  float _timer = 0;                // seconds
  core::ScreenState _state = core::ScreenState::None;
};

class StorieWindowView : public TalkWindowPrefab {
 public:
  void Refresh(const std::string& header, const std::string& text, const std::string& icon, bool isLast);
  void Listen(const ui::Action& onNext, const ui::Action& onClose);
  ui::UISimpleButton* DefaultButton() const override { return _next->Owner().IsActive() ? _next : _continue; }

 private:
  void OnDisabled() override { _icon->SetSprite(nullptr); }

  engine::Ref<engine::Label> _header, _text;
  engine::Ref<engine::Image> _icon;
  engine::Ref<ui::UISimpleButton> _next, _continue;
  FIELDS(StorieWindowView, _header, _text, _icon, _next, _continue)
};

class StorieWindowManager : public ui::AbstractWindowManager<StorieWindowView>,
                            public ui::IPopUp,
                            public ui::IPausesTime,
                            public ui::IOpen<const Storie*> {
 public:
  StorieWindowManager();

  void Open(const Storie* story) override;
  void Listen() override;
  void HideWithAnimation(ui::Action onComplete) override;

 private:
  void Draw();

  ui::LocalizationManager& _localization = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  const Storie* _currentStorie = nullptr;
  size_t _currentStep = 0;
};

}  // namespace game::story
