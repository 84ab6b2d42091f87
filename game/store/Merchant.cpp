#include "game/store/Merchant.hpp"

#include "game/store/MarketController.hpp"

namespace game::store {
namespace {

template <class T>
const T* FindIn(const std::list<T>& list, const std::string& uid) {
  const auto found = std::ranges::find(list, uid, &T::Uid);
  return found == list.end() ? nullptr : &*found;
}

}  // namespace

MerchantInventory::MerchantInventory() {
  engine::Bound<MarketController>().OnInventoryTake.Listen(this, &MerchantInventory::OnInventoryTake);
}

const Product* MerchantInventory::Find(const std::string& product) const { return _products.Get(product); }

/// Counts what a purchase gives. Goods that can be bought only once are left out if their uid has a count.
void MerchantInventory::OnInventoryTake(const MarketUid& bought) {
  const Goods* const goods = _goodsDataBase.Get(bought.Uid);
  if (goods && (goods->Consumable || !Has(goods->Uid))) Give(goods->Reward);
}

void MerchantInventory::Set(const std::string& product, int quantity) {
  _dataService.SetInt(Uid(product), quantity);
  Tell(product, quantity);
}

void MerchantInventory::Give(const std::string& product, int quantity) {
  if (quantity < 1) return;
  _dataService.SetInt(Uid(product), Count(product) + quantity);
  Tell(product, quantity);
}

void MerchantInventory::Give(const std::vector<Valuable>& valuables) {
  for (const Valuable& each : valuables) Give(each.Thing.Uid, each.Amount);
}

bool MerchantInventory::Take(const std::string& product, int quantity) {
  if (quantity < 1 || Count(product) < quantity) return false;
  Set(product, Count(product) - quantity);
  return true;
}

void MerchantInventory::Take(const std::vector<Valuable>& valuables) {
  for (const Valuable& each : valuables) Take(each.Thing.Uid, each.Amount);
}

void MerchantInventory::AddTrigger(const std::string& product, engine::Ref<engine::Alive> owner,
                                   OnChange callback) {
  _triggers.push_back({product, std::move(owner), std::move(callback)});
}

void MerchantInventory::RemoveTrigger(const std::string& product, const engine::Alive& owner) {
  std::erase_if(_triggers, [&](const Trigger& each) {
    return !each.Owner || (each.Target == product && &*each.Owner == &owner);
  });
}

void MerchantInventory::Tell(const std::string& product, int amount) {
  for (const Trigger& each : std::vector(_triggers))
    if (each.Owner && each.Target == product) each.Callback(product, amount);
}

Products::Products() {
  for (const Goods& goods : engine::Bound<const GoodsDataBase>().All())
    for (const Valuable& reward : goods.Reward)
      if (!Get(reward.Thing.Uid)) _list.push_back({reward.Thing.Uid});
}

const Product* DynamicProducts::FindAdded(const std::string& uid) const { return FindIn(_dynamic, uid); }

const Product* DynamicProducts::Get(const std::string& uid) const {
  const Product* const known = _products.Get(uid);
  return known ? known : FindAdded(uid);
}

const Product& DynamicProducts::Add(const std::string& uid) {
  const Product* const added = FindAdded(uid);
  return added ? *added : _dynamic.emplace_back(uid);
}

const Purchase* DynamicPurchases::Get(const std::string& uid) const {
  const Purchase* const known = _purchases.Get(uid);
  return known ? known : FindIn(Dynamic, uid);
}

bool MerchantController::Buy(const Purchase& purchase, const OnBuy& handler) {
  if (!IsAffordable(purchase)) return false;
  _inventory.Take(purchase.Price);
  _inventory.Give(purchase.Products);
  LastPurchase = purchase;
  if (handler) handler(purchase);
  return true;
}

bool MerchantController::Buy(const std::string& uid, const OnBuy& handler) {
  const Purchase* const purchase = Find(uid);
  return purchase && Buy(*purchase, handler);
}

bool MerchantController::IsAffordable(const Purchase& purchase) const {
  return std::ranges::all_of(purchase.Price, [this](const Valuable& each) {
    return _inventory.Count(each.Thing.Uid) >= each.Amount;
  });
}

}  // namespace game::store
