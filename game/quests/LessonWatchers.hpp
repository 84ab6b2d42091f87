// Small services that watch the game for lessons, offers and the analytics.
#pragma once

#include <mutex>

#include "engine/base/Log.hpp"
#include "engine/container/LifeCycle.hpp"
#include "game/core/DataService.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/Statistics.hpp"
#include "game/quests/QuestSignals.hpp"
#include "game/story/Dialogs.hpp"

namespace game::analytics {
class AnalyticsManager;
}
namespace game::construction {
class NewBuildProxyHelper;
}
namespace game::hud {
class HudBeltManager;
}
namespace game::player {
class PlayerManager;
}
namespace game::save {
class GameDataSaver;
}

namespace game::quests {

class EventQuestStarter;

/// Counts a statistic when a player of the fourth level or above is at home and has a radar.
class RadarAndLevelAnalyticManager {
 public:
  RadarAndLevelAnalyticManager();

  bool CheckDove() const { return _isOnDove; }

 private:
  void OnPosition(core::PositionType position);
  void OnStatisticsChange(const std::string& key);
  void TellIfReady(bool hasRadar, bool isLevel);
  int Level() const;
  /// Counts the statistic at once, or as soon as the quests are loaded.
  void Add(const std::string& key);
  void SendAgain();

  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  const core::StatisticsManager& _statistics = engine::Bound();
  const construction::NewBuildProxyHelper& _dove = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  const EventQuestStarter& _eventQuests = engine::Bound();
  save::GameDataSaver& _gameData = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _position = core::kPlayerPosition.Read();
  bool _isOnDove = true;
};

/// Begins the quest about skills after the first campfire.
class StartSkillLearningQuestManager {
 public:
  StartSkillLearningQuestManager();

 private:
  void OnQuestDone(const std::string& uid);

  const EventQuestStarter& _eventQuests = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  story::StartDialog& _talk = engine::Bound();
};

/// Tells lessons whether a hook is in the belt. Without one, lessons lead to the hook in the backpack.
class HookWatcher : public engine::ITickable {
 public:
  HookWatcher();

  void Tick() override;

 private:
  void OnStatistics(const std::string& key, int total);

  const hud::HudBeltManager& _belt = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  bool _isAtHand = true;  // what lessons were told last
};

/// Offers what mends the broken airplane to a player who has seen it and read of it.
class DiaryAndAirplaneTimeOfferStarter {
 public:
  static constexpr const char *BUY_PLANE_OFFER_KEY = "buy.plane.offer",
                              *SHOW_DIARY_AIRPLANE_KEY = "show.diary.airplane";

  DiaryAndAirplaneTimeOfferStarter();

 private:
  void OnStatisticsChanged(const std::string& key);

  core::IDataService& _dataService = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  bool _wasSeen = false, _repaired = false;
};

/// Reports the errors in the log of every player's game to the analytics.
class DebugErrorToAnalytic : public engine::ITickable {
 public:
  DebugErrorToAnalytic();
  ~DebugErrorToAnalytic() { engine::StopListeningToLog(_listening); }

  void Tick() override;

 private:
  analytics::AnalyticsManager& _analytics = engine::Bound();
  std::mutex _guard;  // other threads log, too
  std::vector<std::string> _errors;
  int _listening = 0;
};

/// Decides when the radar's icon should flash while a quest leads to the first island. Nothing makes the icon
/// flash at present.
class FlashRadarIcon {
 public:
  FlashRadarIcon();

 private:
  void OnStatistics(const std::string& key, int total);
  void OnEndGameTimer(int id);
  int Start(float seconds) { return _timers.StartWithoutSave(seconds, false, false); }

  core::GameTimer& _timers = engine::Bound();
  int _pauseTimer = 0, _flashTimer = 0;
};

}  // namespace game::quests
