#include "game/shop/ModernShopHelper.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.hpp"

namespace game::shop {

void ProductLook::SetPicture(const Thing& thing) {
  Hint = thing.Item->GetUid();
  IsGold = Hint == "Dublon";
  if (!IsGold) Icon = thing.Item->Icon;  // packs of gold keep their own icons
  Count = thing.Quantity > 1 ? std::to_string(thing.Quantity) : "";
}

ProductLook ModernShopHelper::GetLook(const store::IAPItem& iap, TypeRibbon ribbon) const {
  ProductLook look{.Icon = iap.Icon_id,
                   .Name = _localization.Get(iap.name_lang_key),
                   .Text = _localization.Get(iap.Text),
                   .Things = GetThings(iap)};
  if (iap.Rewards.size() == 1 && iap.Type != store::IAPsType::FundedBox)
    look.SetPicture(GetRewards(iap.Uid).front());
  SetPrice(look, iap);
  SetRibbon(look, iap, ribbon);
  return look;
}

void ModernShopHelper::SetPrice(ProductLook& look, const store::IAPItem& iap) const {
  if (iap.Type == store::IAPsType::FundedBox) {
    look.Price = _localization.Get("IslandReward.Take");  // the fund's window tells the price
  } else if (iap.CostDublon > 0) {
    look.Price = std::to_string(iap.CostDublon);
    look.Coin = true;
  } else if (iap._price > 0) {
    look.Price = _market.Price(iap.Uid);
    if (GetDiscount(iap) != 0)
      look.OldPrice = _localization.Get("Old.Price") + " " + GetOldPrice(iap, *_goods.Get(iap.Uid));
  } else if (iap.Type == store::IAPsType::SuperBox) {
    look.Price = _localization.Get("Buttons.Open");
  } else {
    look.Price = _localization.Get("Bank.Iap.Free");
    look.Film = true;
  }
}

void ModernShopHelper::SetRibbon(ProductLook& look, const store::IAPItem& iap, TypeRibbon ribbon) const {
  look.Discount = GetDiscount(iap);
  if (look.Discount != 0) ribbon = TypeRibbon::Sales;
  if (ribbon == TypeRibbon::None) return;
  look.RibbonColor = _shop.GetRibbonColor(ribbon);
  look.Ribbon = engine::Upper(_localization.Get("Ribbon", std::string(engine::NameOf(ribbon))));
}

auto ModernShopHelper::GetThings(const store::IAPItem& iap) const -> std::vector<Thing> {
  std::vector<Thing> things;
  const auto add = [&](const std::string& item, int quantity) {
    things.push_back({&_items.Get(item), quantity});
  };
  const auto addRarestFirst = [&](auto entries, auto count) {
    std::ranges::stable_sort(entries, {}, [](const auto& entry) { return entry.Chance; });
    for (const auto& entry : entries) add(entry.Name, count(entry));
  };
  switch (iap.Type) {
    case store::IAPsType::FundedBox:
      for (const auto& prize : _fund.GetPrizes()) add(prize.Item, prize.Quantity);
      return things;
    case store::IAPsType::LootBox:
      if (const LootBoxModel* const box = _boxes.GetLootBox(iap.Uid)) {
        std::vector<LootBoxItemEntry> entries = box->Items;
        std::erase_if(entries, [](const LootBoxItemEntry& entry) { return !entry.IsAvailable; });
        addRarestFirst(entries, [](const LootBoxItemEntry& entry) { return entry.Count; });
      }
      return things;
    case store::IAPsType::SuperBox:
      addRarestFirst(_chests.Get("SuperBox").Content.Open(), [](const items::ItemEntry&) { return 0; });
      return things;
    default:
      return iap.Rewards.size() > 1 ? GetRewards(iap.Uid) : things;
  }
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

/// Computes the old price from today's, which is the only one that the store knows in the player's currency.
std::string ModernShopHelper::GetOldPrice(const store::IAPItem& iap, const store::Goods& goods) const {
  if (iap.inapp_cost == 0) return "";
  const double price = _market.PriceDecimal(goods) * iap.old_cost / iap.inapp_cost;
  return std::to_string(static_cast<long>(std::nearbyint(price))) + _market.Currency(goods);
}

}  // namespace game::shop
