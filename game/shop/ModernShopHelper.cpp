#include "game/shop/ModernShopHelper.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.hpp"

namespace game::shop {

ProductLook ModernShopHelper::GetLook(const store::IAPItem& iap) const {
  const std::vector<Thing> things = GetThings(iap);
  const bool isOne = things.size() == 1;
  // Packs of gold differ by their own pictures.
  const bool isOfItem = isOne && things.front().Item->GetUid() != "Dublon";
  ProductLook look{
      .Icon = isOfItem ? things.front().Item->Icon : iap.Icon_id,
      .Count = isOne && things.front().Quantity > 1 ? std::to_string(things.front().Quantity) : "",
      .Name = _localization.Get(iap.name_lang_key),
      .Text = _localization.Get(iap.Text),
      .Discount = GetDiscount(iap)};
  if (!isOne) look.Things = things;
  if (iap.CostDublon > 0) {
    look.Price = std::to_string(iap.CostDublon);
    look.Coin = true;
  } else if (iap._price > 0) {
    look.Price = _market.Price(iap.Uid);
    if (look.Discount != 0) look.OldPrice = GetOldPrice(iap, *_goods.Get(iap.Uid));
  } else if (iap.Type == store::IAPsType::SuperBox) {
    look.Price = _localization.Get("Buttons.Open");
  } else {
    look.Price = _localization.Get("Bank.Iap.Free");
    look.Film = true;
  }
  return look;
}

auto ModernShopHelper::GetThings(const store::IAPItem& iap) const -> std::vector<Thing> {
  std::vector<Thing> things;
  if (iap.Type == store::IAPsType::FundedBox) {
    for (const auto& prize : _fund.GetPrizes()) things.push_back({&_items.Get(prize.Item), prize.Quantity});
  } else if (const LootBoxModel* const box =
                 iap.Type == store::IAPsType::LootBox ? _boxes.GetLootBox(iap.Uid) : nullptr) {
    std::vector<LootBoxItemEntry> entries = box->Items;
    std::ranges::stable_sort(entries, {}, &LootBoxItemEntry::Chance);
    for (const LootBoxItemEntry& entry : entries)
      if (entry.IsAvailable) things.push_back({&_items.Get(entry.Name), entry.Count});
  } else {
    things = GetRewards(iap.Uid);
  }
  return things;
}

std::string ModernShopHelper::GetIcon(const std::string& marketUid) const {
  const store::IAPItem* const iap = GetIapItem(marketUid);
  return iap ? iap->Icon_id : "";
}

int ModernShopHelper::GetQuantity(const std::string& marketUid) const {
  const store::IAPItem* const iap = GetIapItem(marketUid);
  return iap && !iap->Rewards.empty() ? iap->Rewards.front().Amount : 0;
}

std::string ModernShopHelper::GetHeader(const std::string& marketUid) const {
  const store::IAPItem* const iap = GetIapItem(marketUid);
  return iap && !iap->name_lang_key.empty() ? engine::Upper(_localization.Get(iap->name_lang_key)) : "";
}

std::string ModernShopHelper::GetMainText(const std::string& marketUid) const {
  const store::IAPItem* const iap = GetIapItem(marketUid);
  return iap && !iap->Text.empty() ? _localization.Get(iap->Text) : "";
}

auto ModernShopHelper::GetRewards(const std::string& marketUid) const -> std::vector<Thing> {
  std::vector<Thing> things;
  if (const store::IAPItem* const iap = GetIapItem(marketUid))
    for (const store::Valuable& reward : iap->Rewards)
      things.push_back({&_items.Get(reward.Thing.Uid), reward.Amount});
  return things;
}

std::string ModernShopHelper::FindIAPForItem(const std::string& item) const {
  const auto found = std::ranges::find_if(_products.GetAll(), [&](const store::IAPItem& iap) {
    return iap.Rewards.size() == 1 && iap.Rewards.front().Thing.Is(item);
  });
  return found == _products.GetAll().end() ? "" : found->Uid;
}

const store::IAPItem* ModernShopHelper::FindIAPForItemAnySlot(const std::string& item,
                                                              std::optional<store::IAPsType> type) const {
  const auto found = std::ranges::find_if(_products.GetAll(), [&](const store::IAPItem& iap) {
    return (!type || iap.Type == *type) &&
           std::ranges::any_of(iap.Rewards, [&](const store::Valuable& each) { return each.Thing.Is(item); });
  });
  return found == _products.GetAll().end() ? nullptr : &*found;
}

int ModernShopHelper::GetDiscount(const store::IAPItem& iap) {
  return iap.old_cost == 0 ? 0 : 100 - static_cast<int>(std::nearbyint(iap.inapp_cost / iap.old_cost * 100));
}

/// The store knows only today's price, in the player's currency.
std::string ModernShopHelper::GetOldPrice(const store::IAPItem& iap, const store::Goods& goods) const {
  if (iap.inapp_cost == 0) return "";
  const double price = _market.PriceDecimal(goods) * iap.old_cost / iap.inapp_cost;
  return std::to_string(static_cast<long>(std::nearbyint(price))) + _market.Currency(goods);
}

}  // namespace game::shop
