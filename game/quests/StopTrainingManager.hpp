// Lets the player do without more hints.
#pragma once

#include "game/core/DataService.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::quests {

class StopTrainingManager {
 public:
  bool IsStop() const { return _isStop; }
  /// Offers it, while that quest teaches something.
  void Start(const Quest* quest);

 private:
  static constexpr const char* KEY = "save.stop.parameter";

  core::IDataService& _dataService = engine::Bound();
  QuestStepStart& _questStepStart = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  bool _isStop = _dataService.GetBool(KEY, false);
};

}  // namespace game::quests
