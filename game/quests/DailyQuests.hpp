// New quests every day, from a certain hour on, in place of yesterday's.
#pragma once

#include "game/core/ExtraSettings.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Stepable.hpp"
#include "game/quests/QuestSignals.hpp"

namespace game::core {
class IDataService;
}

namespace game::quests {

class QuestsDatabase;
class QuestsNewManager;
class QuestsProhibited;

class DailyQuestsStarter {
 public:
  static constexpr const char* SAVE_KEY = "daily.quests.save.value";

  DailyQuestsStarter();

  /// Begins new quests if it is time.
  void InitAfterStartGame(bool isAllDailyQuestsDone);
  /// Seconds until the next quests can come.
  static int SecondsToNext();

 private:
  struct SaveValue {
    int Day = 0, Hour = 0;  // of the last start; the day counts from the start of the year
    std::vector<std::string> LastStarted, Use;
    FIELDS(SaveValue, Day, Hour, LastStarted, Use)
  };

  void OnLevelUp(int level);
  bool IsNeedNewQuests(bool isAllDone);
  void StartNewQuests();

  core::IDataService& _dataService = engine::Bound();
  const core::ExtraSettings& _settings = engine::Bound();
  QuestSignals& _signals = engine::Bound();
  const QuestsDatabase& _quests = engine::Bound();
  const QuestsProhibited& _prohibited = engine::Bound();
  QuestsNewManager& _journal = engine::Bound();
  SaveValue _last;
};

/// Fires `DailyCheck` when the hour of new quests has come.
class QuestPanelDailyProhibitedManager : public engine::ITickable {
 public:
  void Tick() override;

 private:
  const core::ExtraSettings& _settings = engine::Bound();
  DailyCheck& _dailyCheck = engine::Bound();
  int _part = -1;  // made of the day and whether its hour of new quests has come; -1: unknown
};

}  // namespace game::quests
