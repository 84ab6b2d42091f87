// Asks whether the player wants more hints, and stores a no.
#pragma once

#include "game/core/DataService.hpp"
#include "game/core/Statistics.hpp"
#include "game/hud/QuietMomentQueue.hpp"
#include "game/quests/QuestsDatabase.hpp"

namespace game::quests {

class StopTrainingManager {
 public:
  StopTrainingManager();

  bool IsStop() const { return _isStop; }

 private:
  static constexpr const char* KEY = "save.stop.parameter";

  void OnStatistics(const std::string& key, int);
  /// Asks only while one of the quests runs that teach something.
  void Ask();
  void Stop(const std::string& quest);

  core::IDataService& _dataService = engine::Bound();
  QuestStepStart& _questStepStart = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  hud::QuietMomentQueue& _quietMoments = engine::Bound();
  engine::Container& _scene = engine::Bound();  // to get `QuestManager` late: it needs this class
  bool _isStop = _dataService.GetBool(KEY, false);
};

}  // namespace game::quests
