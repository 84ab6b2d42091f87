#include "game/windows/StoragePopups.hpp"

#include "game/stations/StationManager.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/CraftingWindows.hpp"

namespace game::windows {

void NotEnoughStorageSpaceWindowManager::Listen() {
  _view->SetText(_localization.GetText("Popups." + _data.Uid + ".Description", _data.NeedSpace));
  const ui::Action close = _data.OnClose ? _data.OnClose : OnBack();
  _view->Listen(close, close);
}

void StatusStoragePopupManager::Listen() {
  const Keys keys = Texts();
  _view->Refresh(_localization.Get(keys.Header), _localization.Get(keys.Description),
                 _localization.Get(keys.Button));
  _view->Listen([this] { OnOk(); }, OnBack());
}

void StatusStoragePopupManager::OnOk() {
  _windows.CloseAllWindows();
  Lead();
}

StatusStoragePopupManager::Keys BuildStatusStoragePopupManager::Texts() const {
  const std::string text = "Popups.No" + _storage;
  return {text + ".Header", text + ".Description", "NoBoatWindow.ButtonBuild"};
}

void BuildStatusStoragePopupManager::Lead() {
  _windows.Window<CraftingStudiedManager, CraftOpenValue>().Fire({"Decorative", _storage});
}

StatusStoragePopupManager::Keys GoToStatusStoragePopupManager::Texts() const {
  return {"Popups.Full" + _storage + ".Header", "Popups." + _storage + ".Description", _storage + ".Name"};
}

void GoToStatusStoragePopupManager::Lead() {
  _stations.SetStatusStorage(_storage);
  _windows.Window<BackpackManager, std::string>().Fire("StatusStorage");
}

}  // namespace game::windows
