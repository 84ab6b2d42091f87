#include "game/shop/ShowFreeCoins.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/windows/OfferPopups.hpp"

namespace game::shop {

COMPONENT(ShowFreeCoinsPanel)

void ShowFreeCoinsPanel::Listen(const ui::Action& onButton) {
  ListenTo(_button, [=, this] {
    onButton();
    Show(false);
  });
}

ShowFreeCoinsManager::ShowFreeCoinsManager() {
  engine::Bound<Set>().Listen(this, &ShowFreeCoinsManager::OnSet);
  engine::Bound<Hide>().Listen(this, &ShowFreeCoinsManager::OnHide);
}

void ShowFreeCoinsManager::Listen() {
  _view->Listen([this] { OnButton(); });
}

int ShowFreeCoinsManager::Amount() const { return _products.Get(kFilm)->Rewards.front().Amount; }

void ShowFreeCoinsManager::OnSet(int count, int) {
  const bool isShown = count > 0 && !core::SaveSwitches::SandboxEnabled &&
                       _playerPosition->Value() != core::PositionType::EnemyAnchor;
  if (isShown) _view->Set(Amount());
  _view->Show(isShown);
}

void ShowFreeCoinsManager::OnButton() {
  _windows.Window<windows::VideoForDublonsManager, windows::ItemsPurchasePopupData>().Fire(
      {.OnYes = [this] { _shop.Buy({.Product = kFilm, .Placement = "bank"}); }, .Value = Amount()});
}

}  // namespace game::shop
