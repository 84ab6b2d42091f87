#include "game/player/StatusManager.hpp"

namespace game::player {

StatusManager::StatusManager() : _position(core::kPlayerPosition.Read()) {
  _position->Update.Listen(this, &StatusManager::ChangePlayerPosition);
  engine::Bound<core::OpenWindow>().Listen(this, &StatusManager::ShowButtons);
}

void StatusManager::Listen() {
  _signals.Show.Listen(&*_view, &hud::UIHudStatusBar::ShowStatus);
  _signals.Hide.Listen(&*_view, &hud::UIHudStatusBar::HideStatus);
}

void StatusManager::Unlisten() {
  _signals.Show.Leave(&*_view, &hud::UIHudStatusBar::ShowStatus);
  _signals.Hide.Leave(&*_view, &hud::UIHudStatusBar::HideStatus);
}

void StatusManager::ShowButtons(const std::string& name, bool isOpen) {
  if (name == "Shop") _view->ShowMoney(isOpen);
}

void StatusManager::ChangePlayerPosition(core::PositionType position) {
  _view->ShowShopButtons(position != core::PositionType::EnemyAnchor);
}

}  // namespace game::player
