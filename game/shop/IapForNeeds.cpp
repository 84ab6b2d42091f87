#include "game/shop/IapForNeeds.hpp"

#include "engine/scene/Asset.hpp"

namespace game::shop {

IapForNeeds::IapForNeeds() : _table(engine::Asset<IapTable>("IapForNeeds")) {
  const auto isLost = [this](const std::string& iap) { return !_products.CheckUid(iap); };
  std::erase_if(_table._iaps, isLost);
  std::erase_if(_table._oneItemIaps, isLost);
  std::erase_if(_table._thingIaps, [&](const auto& each) { return isLost(each.Iap); });
  for (auto& offers : _table._baseIaps) std::erase_if(offers.Queue, isLost);
  std::erase_if(_table._baseIaps, [](const auto& offers) { return offers.Queue.empty(); });
}

bool IapForNeeds::Holds(const std::string& iap, const core::ThingType& thing) const {
  return std::ranges::count(_products.Get(iap)->Rewards, thing, &store::Valuable::Thing) > 0;
}

std::string IapForNeeds::GetIap(const Ingredients& missing) const {
  for (const core::Ingredient& each : missing)
    for (const std::string& iap : _table._iaps)
      if (Holds(iap, each.Thing)) return iap;
  return "";
}

std::vector<std::string> IapForNeeds::GetIapForMultipleItems(const Ingredients& missing) const {
  for (const auto& offers : _table._baseIaps)
    if (std::ranges::all_of(missing,
                            [&](const auto& each) { return Holds(offers.Queue.front(), each.Thing); }))
      return {offers.Queue.begin(), offers.Queue.end()};
  return {};
}

std::string IapForNeeds::GetIapForOneItem(const core::ThingType& thing) const {
  const auto found =
      std::ranges::find_if(_table._oneItemIaps, [&](const std::string& iap) { return Holds(iap, thing); });
  return found == _table._oneItemIaps.end() ? "" : *found;
}

std::string IapForNeeds::GetIapForThing(const core::ThingType& thing) const {
  const auto named = std::ranges::find(_table._thingIaps, thing.Uid, &IapTable::IapConformity::Item);
  if (named != _table._thingIaps.end()) return named->Iap;
  for (const store::IAPItem& product : _products.GetAll())
    if (product.Type == store::IAPsType::ThingOffer && product.Rewards.front().Thing == thing)
      return product.Uid;
  return "";
}

}  // namespace game::shop
