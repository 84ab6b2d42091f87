// When the last word is said, the story tells how it all came about, says good night, and is over.
#pragma once

#include "game/save/GameDataSaver.hpp"
#include "game/story/Stories.hpp"

namespace game::story {

class StoryEndWindowView : public TalkWindowPrefab {
 public:
  void Listen(const ui::Action& onClose) {
    ListenTo(_ok, onClose);
    ListenToClose(onClose);
  }
  ui::UISimpleButton* DefaultButton() const override { return _ok; }

 private:
  engine::Ref<ui::UISimpleButton> _ok;
  FIELDS(StoryEndWindowView, _ok)
};

class StoryEndWindowManager : public ui::AbstractWindowManager<StoryEndWindowView>,
                              public ui::IPopUp,
                              public ui::IPausesTime {
 public:
  static constexpr const char* kSeen = "story.end";  // kept in the save once the window was seen

  void Show() override;
  void Listen() override { _view->Listen(OnBack()); }

 private:
  save::GameDataSaver& _gameData = engine::Bound();
};

/// Tells the end of the story once. If the player has left the game meanwhile, the end comes at the next
/// start or at home.
class StoryEndWindowStarter {
 public:
  StoryEndWindowStarter();

 private:
  void OnStatistics(const std::string& key, int total);
  bool IsOwed() const;

  const save::GameDataSaver& _gameData = engine::Bound();
  const core::StatisticsManager& _statistics = engine::Bound();
  ui::WindowsOpenSequencer& _windows = engine::Bound();
  DialogSignals _dialogSignals;
  StoryStart& _storyStart = engine::Bound();
  bool _isTelling = false;  // the telling has begun in this scene
};

}  // namespace game::story
