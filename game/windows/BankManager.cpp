#include "game/windows/BankManager.hpp"

#include "game/shop/ModernShopPanel.hpp"

namespace game::windows {

void BankManager::Open(std::string rubric) { shop::ModernShopPanel::NeedOpenRubric = std::move(rubric); }

void BankManager::Show() {
  if (_resetReplace) _resetReplace->Fire();
  _view->AttachMain(Shelves());
  _isOpen = true;
  _screenStateChange.Fire(core::ScreenState::Station);
  if (_healthManager) _view->AttachTop(*_healthManager);
  _openWindow.Fire("Shop", true);
  AbstractWindowManager::Show();
}

void BankManager::Listen() {
  _view->Listen([this] { OnClose(); });
  Shelves().Listen();
}

void BankManager::Unlisten() {
  AbstractWindowManager::Unlisten();
  Shelves().Unlisten();
}

void BankManager::OnClose() {
  _screenStateChange.Fire(core::ScreenState::None);  // the window below may set another state
  Close();
  if (_lootboxes) _lootboxes->InitRandom();
}

void BankManager::Hide(ui::Action onComplete) {
  _isOpen = false;
  Shelves().Detach();
  _openWindow.Fire("Shop", false);
  AbstractWindowManager::Hide(std::move(onComplete));
}

}  // namespace game::windows
