#include "game/quests/StopTrainingManager.hpp"

#include "engine/scene/Tween.hpp"
#include "game/core/QuestNames.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/ui/AlertPopups.hpp"

namespace game::quests {

StopTrainingManager::StopTrainingManager() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &StopTrainingManager::OnStatistics);
  _quietMoments.Register("Training", [this] { Ask(); });
}

/// Asks some time after the player has come home, since quests may begin at that moment.
void StopTrainingManager::OnStatistics(const std::string& key, int) {
  constexpr double kBeginning = 20;  // seconds
  if (key == "home.arrived" && !_isStop)
    engine::Later(kBeginning, [this] { _quietMoments.Enqueue("Training"); });
}

void StopTrainingManager::Ask() {
  for (const std::string quest : {"Quest18"_quest, "Quest30"_quest, "Quest39"_quest}) {
    if (_isStop || !_scene.Get<QuestManager>().IsActualQuest(quest)) continue;
    using ui::YesNoPopupManager;
    return _windows.Window<YesNoPopupManager, YesNoPopupManager::Data>().Fire(
        {.Uid = "Training", .OnNo = [=, this] { Stop(quest); }, .IsCloseNo = false});
  }
}

void StopTrainingManager::Stop(const std::string& quest) {
  _isStop = true;
  _dataService.SetBool(KEY, true);
  _dataService.Save(false);
  _questStepStart.Fire(quest, 0);  // stops what flashes for the quest
}

}  // namespace game::quests
