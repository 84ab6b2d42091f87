#include "game/quests/StopTrainingManager.hpp"

#include "game/windows/AlertPopups.hpp"

namespace game::quests {

void StopTrainingManager::Start(const Quest* quest) {
  if (_isStop || !quest || (quest->Uid != "Quest18" && quest->Uid != "Quest30" && quest->Uid != "Quest39"))
    return;
  using windows::YesNoPopupManager;
  _windows.Window<YesNoPopupManager, YesNoPopupManager::Data>().Fire(
      {.Uid = "Training",
       .OnNo =
           [this, uid = quest->Uid] {
             _isStop = true;
             _dataService.SetBool(KEY, true);
             _dataService.Save(false);
             _questStepStart.Fire(uid, 0);  // whoever flashes looks again
           },
       .GrayIcons = true});
}

}  // namespace game::quests
