#include "game/world/LockpickShop.hpp"

#include "engine/scene/Describe.hpp"

namespace game::world {

COMPONENT(LockpickShopWindowView)

std::vector<const store::IAPItem*> LockpickShopWindowManager::Packs() const {
  std::vector<const store::IAPItem*> packs;
  for (const store::IAPItem& item : _products.List)
    if (item.Type == store::IAPsType::Lockpicks) packs.push_back(&item);
  return packs;
}

void LockpickShopWindowManager::Show() {
  AbstractWindowManager::Show();
  std::vector<LockpickShopWindowView::LockpickPack> packs;
  for (const store::IAPItem* const pack : Packs())
    packs.push_back({pack->Rewards.at(0).Amount, pack->CostDublon});
  _view->SetPacks(packs);
  _analytics.OtherOffersShow("lockpick_shop");
}

void LockpickShopWindowManager::Listen() {
  _view->Listen([this](int place) { Buy(*Packs()[place]); }, OnBack());
}

void LockpickShopWindowManager::Buy(const store::IAPItem& pack) {
  constexpr const char* kPlacement = "lockpick_window";
  const auto give = [this, &pack] {
    const core::Ingredient& lockpicks = pack.Rewards.at(0);
    _addItemGroup.Fire({.Items = {{lockpicks.Thing.Uid, lockpicks.Amount}},
                        .Placement = kPlacement,
                        .IfNotEnoughPlaceThenSendToMail = true});
    _analytics.PurchaseForDublon(pack.Uid);
    Close();
  };
  _dublonSignals.DublonSubtract.Fire({.Value = pack.CostDublon, .OnEnough = give, .Placement = kPlacement});
}

}  // namespace game::world
