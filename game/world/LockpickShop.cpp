#include "game/world/LockpickShop.hpp"

#include <algorithm>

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
  const auto priceOfOne = [](const store::IAPItem* pack) {
    return static_cast<float>(pack->CostDublon) / static_cast<float>(pack->Rewards.at(0).Amount);
  };
  const std::vector<const store::IAPItem*> offers = Packs();
  const auto best = std::ranges::min_element(offers, {}, priceOfOne);
  std::vector<LockpickShopWindowView::LockpickPack> packs;
  for (const store::IAPItem* const pack : offers)
    packs.push_back({_localization.GetText("Lockpick.Pack", pack->Rewards.at(0).Amount), pack->CostDublon,
                     pack == *best});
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
