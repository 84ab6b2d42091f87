#include "game/windows/BackpackManager.hpp"

#include "game/world/LongUnlockManager.hpp"

namespace game::windows {

BackpackManager::BackpackManager(
    UIBackpackView& view, items::UIDragItem& dragItem, engine::All<IBackpack> panels, IInventory& inventory,
    hud::IStatusBar& healthManager, core::OnBackFull& onBackFull, core::BackpackClose& backpackClose,
    core::ScreenStateChange& screenStateChange, stations::StationClose& stationClose,
    core::StatisticsInc& statisticsInc, progression::SkillsWindowManager& skills,
    analytics::CheckInventoryForGetItemsAnalytic* itemsAnalytic, store::InterstitialController& interstitials)
    : AbstractWindowManager(view),
      _backpack(view),
      _panels(std::move(panels)),
      _inventory(inventory),
      _healthManager(healthManager),
      _onBackFull(onBackFull),
      _backpackClose(backpackClose),
      _screenStateChange(screenStateChange),
      _stationClose(stationClose),
      _statisticsInc(statisticsInc),
      _skills(skills),
      _itemsAnalytic(itemsAnalytic),
      _interstitials(interstitials) {
  dragItem.Owner().SetActive(true);  // the cells of every panel here drag it
}

void BackpackManager::Open(std::string panel) {
  IBackpack& next = PanelOf(_panels, panel);
  if (_active) _active->Detach();
  _panel = std::move(panel);
  _backpack->AttachMain(_inventory);
  _active = &next;
  _backpack->AttachSecondary(next);
  _interstitials.PreloadInBackpack();
}

void BackpackManager::Listen() {
  _backpack->AttachTop(_healthManager);
  if (std::exchange(_isListen, true)) return;
  _backpack->Listen([this] { OnClose(); });
  _active->Listen();
  _inventory.Listen();
  _statisticsInc.Fire("window.backpack.open");
  if (_skills.IsSkillTutorDone()) _statisticsInc.Fire("skill.tutorial.done");
  if (_itemsAnalytic) _itemsAnalytic->OpenInventory();
}

void BackpackManager::Unlisten() {
  if (!std::exchange(_isListen, false)) return;
  AbstractWindowManager::Unlisten();
  _active->Unlisten();
  _inventory.Unlisten();
}

void BackpackManager::OnClose() {
  if (_panel == "LongUnlock" || _panel == "ChestExtendable" || _panel == "InventoryInfoNEW") {
    _statisticsInc.Fire("interface.backpack.exit");
  } else if (_panel != "DropContainer" && _panel != "DropContainerClosed") {
    if (_panel == "StationBonfire") _inventory.ResetAvailable();
    _backpackClose.Fire();
  }
  _screenStateChange.Fire(core::ScreenState::None);
  _onBackFull.Fire();
  _stationClose.Fire();
  if (_panel == "LongUnlock") _statisticsInc.Fire("exit." + *world::LongUnlockManager::LockUid);
}

}  // namespace game::windows
