// Runs the quests: begins them, counts their conditions by what happens, finishes them and keeps them in the
// save.
#pragma once

#include <functional>
#include <map>
#include <set>

#include "engine/base/Lasting.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/quests/QuestCounter.hpp"
#include "game/quests/QuestPointers.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::analytics {
class AnalyticsPoldra;
}
namespace game::hud {
class QuietMomentQueue;
class SceneMarkerInteractionHint;
}  // namespace game::hud
namespace game::save {
class GameDataSaver;
}
namespace game::shop {
class MailManager;
}
namespace game::story {
struct DialogSignals;
}

namespace game::quests {

class AbTestQuestsDublonExecutor;
class DailyQuestsStarter;
class QuestAlertsQueue;
class QuestStarter;

class QuestManager : public engine::ITickable, public core::Lessons {
 public:
  static constexpr const char* QuestProgressEntry = "Quests.Progress";

  static inline engine::OfScene<const Quest*> IsNowSuperboxQuestActive{nullptr};

  QuestManager();

  /// Begins the saved quests, once in each scene.
  void Load();
  /// Drops all quests, for a new game.
  void Clear();
  void Tick() override;

  const QuestEntries& Started() const { return _quests; }
  /// Code that names the quest writes `Has("Quest8"_quest)`, as `game/core/QuestNames.hpp` shows.
  bool Has(const std::string& uid) const { return Get(uid); }
  bool IsActualQuest(const std::string& uid) const;  // whether the quest runs and isn't done
  bool IsEventQuest(const std::string& uid) const;   // whether a statistic starts the quest
  /// Whether the lessons keep the player at home, until one of them leads over the sea.
  bool IsTooEarlyToSail() const;
  bool IsComplete(const std::string& uid);
  /// Called when a game begins. Counts a return home if a lesson asks for one.
  void CheckCompleteQuestReturnToDove();
  /// Shows the prize that the journal has given for a quest.
  void OnDone(const Quest& quest, bool isDoubled);

 private:
  void OnAwake(const std::string& uid);
  void Begin(const Quest& quest);
  void TellStart(const Quest& quest);
  void OnStart(const std::string& uid);
  void OnFinish(const std::string& uid);
  void OnQuestDone(const std::string& uid);
  void OnRemove(const std::string& uid);
  void OpenChest();
  void OnDailyCheck();
  void OnStatistics(const std::string& key, int total);
  void OnEndGameTimer(int id);
  void OnUnload();

  void OnBackpack() { _hasNews = true; }
  /// Counts all quests anew, and ends those that are complete.
  void Check();
  bool Count(QuestEntry& entry);
  void FinishSoon(const std::string& uid);
  void AwaitPrize(QuestEntry& entry);
  void AnnounceStep(const Quest& quest, int step);
  void SetFlags();  // sets what `Lessons` tells of the running quests
  void SetLesson(const Quest& quest, bool begins);
  void GiveItems(const Quest& quest);
  void TellBuilt(const Quest& quest);
  void Save();

  QuestEntry* Get(const std::string& uid);
  const QuestEntry* Get(const std::string& uid) const { return const_cast<QuestManager*>(this)->Get(uid); }

  const QuestsDatabase& _database = engine::Bound();
  QuestSignals& _signals = engine::Bound();
  InteractableSignals& _pointers = engine::Bound();
  QuestStarter& _starter = engine::Bound();
  QuestCounter& _counter = engine::Bound();
  QuestAlertsQueue& _alerts = engine::Bound();
  DailyQuestsStarter& _daily = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  core::GameTimer& _timers = engine::Bound();
  core::AddItemGroup& _addItems = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  core::ScreenMessage& _screenMessage = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  save::GameDataSaver& _gameData = engine::Bound();
  story::DialogSignals& _dialogs = engine::Bound();
  hud::SceneMarkerInteractionHint& _markerHints = engine::Bound();
  const AbTestQuestsDublonExecutor& _rewards = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  hud::QuietMomentQueue& _quietMoments = engine::Bound();
  shop::MailManager& _mail = engine::Bound();
  core::ObservableRef<std::string> _startedQuest = core::kStartedQuest.Own();

  QuestEntries _quests;                     // in the order of their starts
  std::map<int, std::string> _questTimers;  // which quest ends with this timer
  std::set<std::string> _toldSteps;
  bool _hasNews = false;  // something happened since the quests were counted
  double _lastLook = 0;   // game time of the last count
  int _dailyTimer = -1;
  bool _isRemoved = false;  // the quest that ends now goes without a prize
};

}  // namespace game::quests
