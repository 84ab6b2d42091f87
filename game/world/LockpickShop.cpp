#include "game/world/LockpickShop.hpp"

#include "engine/scene/Describe.hpp"

namespace game::world {

COMPONENT(LockpickShopWindowView)

void LockpickShopWindowManager::Show() {
  AbstractWindowManager::Show();
  _view->SetPacks(_packs.List);
  _analytics.OtherOffersShow("lockpick_shop");
}

void LockpickShopWindowManager::Listen() {
  _view->Listen([this](int place) { Buy(_packs.List[place]); }, OnBack());
}

void LockpickShopWindowManager::Buy(const LockpickPack& pack) {
  constexpr const char* kPlacement = "lockpick_window";
  const auto give = [this, count = pack.Count] {
    _addItemGroup.Fire(
        {.Items = {{"Lockpick", count}}, .Placement = kPlacement, .IfNotEnoughPlaceThenSendToMail = true});
    Close();
  };
  _dublonSignals.DublonSubtract.Fire({.Value = pack.Cost, .OnEnough = give, .Placement = kPlacement});
}

}  // namespace game::world
