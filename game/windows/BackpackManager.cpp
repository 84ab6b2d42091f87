#include "game/windows/BackpackManager.hpp"

#include "game/world/LongUnlockManager.hpp"

namespace game::windows {

BackpackManager::BackpackManager() { _dragItem->Owner().SetActive(true); }

void BackpackManager::Open(std::string panel) {
  ui::IBackpack& next = ui::PanelOf(_panels, panel);
  Leave();
  if (_active) _active->Detach();
  _panel = std::move(panel);
  _view->AttachMain(_inventory);
  _active = &next;
  _isOpen = true;
  _view->AttachSecondary(next);
  if (_interstitials) _interstitials->PreloadInBackpack();
}

void BackpackManager::Listen() {
  _view->AttachTop(_healthManager);
  if (std::exchange(_isListen, true)) return;
  _view->Listen([this] { OnClose(); });
  _active->Listen();
  _inventory.Listen();
  _statisticsInc.Fire("window.backpack.open");
  if (_skills && _skills->GetLevelUp(progression::SkillsUpSaver::FIRST_SKILL) > 0)
    _statisticsInc.Fire("skill.tutorial.done");
  if (_itemsAnalytic) _itemsAnalytic->OpenInventory();
}

void BackpackManager::Unlisten() {
  if (!std::exchange(_isListen, false)) return;
  AbstractWindowManager::Unlisten();
  _active->Unlisten();
  _inventory.Unlisten();
  if (_dragItem) _dragItem->Hide();  // a drag can't go on in a closed window
  if (!_windows.IsOpen(*this)) Leave();
}

/// Tells the panel that the window has closed, or is about to show another panel.
void BackpackManager::Leave() {
  if (std::exchange(_isOpen, false)) _active->OnClosed();
}

/// Closes the window before firing `StationClose`, so that the window below is shown again by then, such as
/// that of a workshop from which the player opened a chest.
void BackpackManager::OnClose() {
  if (_panel == "LongUnlock" || _panel == "ChestExtendable" || _panel == "InventoryInfoNEW") {
    _statisticsInc.Fire("interface.backpack.exit");
  } else if (_panel != "DropContainer" && _panel != "DropContainerClosed") {
    _backpackClose.Fire();
  }
  Close();
  _stationClose.Fire();
  if (_panel == "LongUnlock") _statisticsInc.Fire("exit." + *world::LongUnlockManager::LockUid);
}

}  // namespace game::windows
