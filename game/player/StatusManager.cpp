#include "game/player/StatusManager.hpp"

namespace game::player {

StatusManager::StatusManager(hud::UIHudStatusBar& view, core::StatusSignals& signals,
                             core::ObserverManager& observers, core::OpenWindow& openWindow,
                             core::TutorialDone& tutorialDone)
    : _view(view), _signals(signals), _position(observers.GetObserver<core::PositionType>("PlayerPosition")) {
  _position->Update.Listen(this, &StatusManager::ChangePlayerPosition);
  openWindow.Listen(this, &StatusManager::ShowButtons);
  tutorialDone.Listen(this, &StatusManager::OnTutorDone);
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
  const bool isShop = isOpen && name == "Shop";
  _view->ShowStatusButtons(!isShop, isShop);
}

void StatusManager::ChangePlayerPosition(core::PositionType position) {
  _view->ShowShopButtons(position != core::PositionType::EnemyAnchor);
}

}  // namespace game::player
