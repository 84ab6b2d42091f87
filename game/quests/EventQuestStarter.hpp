// Starts quests when a statistic calls for them, and in the same life again only if their progress was
// lost. The quests that were started tell how far the lessons are.
#pragma once

#include <string>
#include <vector>

#include "engine/container/Bound.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/hud/QuietMomentQueue.hpp"
#include "game/quests/QuestSignals.hpp"

namespace game::analytics {
class AttributionController;
}
namespace game::core {
class IDataService;
struct StatisticsHappened;
}  // namespace game::core
namespace game::save {
class GameDataSaver;
}
namespace game::windows {
class EndTutorWindowManager;
}
namespace game::quests {

struct Quest;
class QuestManager;
class QuestsDatabase;

class EventQuestStarter : public core::Lessons {
 public:
  static constexpr const char* kStarted = "save.started.event.quests";

  EventQuestStarter();

  bool IsAlreadyStart(const std::string& quest) const;
  /// Forgets which quests ever began, for a new game.
  void Clear();

 private:
  /// A statistic and how much of it starts the quest.
  struct ParseQuest {
    std::string StartEvent;
    const Quest* Quest = nullptr;
    int Value = 1;
  };

  void OnStatisticsChange(const std::string& key, int value);
  void StartQuest(const std::string& uid);
  bool HasEnded(const std::string& quest) const;
  void Resume();
  int Level() const;  // of the player
  void BeginForLevel();
  void BeginNextCatch();
  bool HasCatch() const;
  void SetFlags();
  void CheckTutorialEnd();
  void CheckLevel();

  const QuestsDatabase& _database = engine::Bound();
  QuestManager& _questManager = engine::Bound();
  QuestSignals& _signals = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  save::GameDataSaver& _gameData = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  core::TutorialDone& _tutorialDone = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  hud::QuietMomentQueue& _quietMoments = engine::Bound();
  analytics::AttributionController& _attribution = engine::Bound();
  std::vector<ParseQuest> _events;
  std::vector<std::string> _started;
  bool _isTutorialTold = false, _isResumed = false;
  const int _levelBefore = Level();  // of the player when the scene began
};

}  // namespace game::quests
