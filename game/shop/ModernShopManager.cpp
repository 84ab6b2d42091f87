#include "game/shop/ModernShopManager.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/AddInventoryOffer.hpp"
#include "game/items/InventoryInfoManagerNEW.hpp"
#include "game/shop/FundedBoxWindow.hpp"
#include "game/shop/LootboxManager.hpp"
#include "game/windows/SuperboxManager.hpp"

namespace game::shop {
namespace {

/// Whether the item works as soon as the player gets it, and so needn't wait in the mailbox.
bool WorksAtOnce(const std::string& uid) {
  return uid == "LevelUp" || uid == "Inventory" || uid == "BlackWater";
}

std::string TimerOf(const store::IAPItem& item) { return std::string(engine::NameOf(item.Type)); }

}  // namespace

ModernShopManager::ModernShopManager() {
  engine::Bound<InappRestoreManager>().Listen(InappRestoreManager::kShop, this,
                                              [this](const store::Goods& goods) { OnRestore(goods); });
}

bool ModernShopManager::HasWait(const store::IAPItem& item) {
  const bool isForFilm = item.Type == store::IAPsType::Video || item.Type == store::IAPsType::ResourcesFree;
  return isForFilm && item.inapp_cost == 0;
}

int ModernShopManager::GetWait(const store::IAPItem& item) {
  return HasWait(item) ? _waits.RemainingTime(TimerOf(item)) : 0;
}

const core::Ingredient& ModernShopManager::GetFilmReward(const store::IAPItem& item) {
  const core::Ingredient*& reward = _filmRewards[item.Uid];
  if (!reward) reward = &item.Rewards.at(engine::Chance().Int(0, static_cast<int>(item.Rewards.size())));
  return *reward;
}

bool ModernShopManager::IsForSale(const store::IAPItem& item) const {
  if (item.Uid == "second_inventory" && _pockets.CurrentLevel() != 0) return false;
  if (item.Uid == "third_inventory_new" && _pockets.CurrentLevel() != 1) return false;
  if (item.Type == store::IAPsType::FundedBox && _storage.GetBool(FundedBoxShop::SAVE_KEY)) return false;
  const auto isLost = [&](const core::Ingredient& reward) {
    const std::string& thing = reward.Thing.Uid;
    return _items.Get(thing).Kind == items::ThingClass::Lootbox && !_boxes.GetLootBox(thing);
  };
  if (std::ranges::any_of(item.Rewards, isLost)) return false;
  if (item.Rewards.size() == 1) {
    const std::string& thing = item.Rewards.front().Thing.Uid;
    const bool isBackpack = _items.Get(thing).Kind == items::ThingClass::Backpack;
    if (isBackpack && (_scene.Get<items::AddInventoryOffer>().IsOwned(thing) || _messages.CountOf(thing) > 0))
      return false;
    const save::PlayerJson* const player = _players.GetPlayerJson();
    if (thing == "LevelUp" && player && _levels.IsLast(player->Level)) return false;
  }
  return item._price == 0 || _market.HasPrice(item.Uid);
}

void ModernShopManager::Buy(ShopPurchase purchase) {
  const store::IAPItem* const item = _products.Get(purchase.Product);
  if (!item) return engine::LogError("the shop has no product called " + purchase.Product);
  switch (item->Type) {
    case store::IAPsType::SuperBox:
      return _windows.Window<windows::SuperboxManager, windows::SuperboxWindowValue>().Fire({});
    case store::IAPsType::LootBox:
      return _windows.Window<LootboxManager, std::string>().Fire(item->Rewards.at(0).Thing.Uid);
    case store::IAPsType::FundedBox:
      return _windows.Window<FundedBoxWindowManager>().Fire();
    default:
      return Sell(*item, purchase);
  }
}

void ModernShopManager::Sell(const store::IAPItem& item, const ShopPurchase& purchase) {
  switch (item.Type) {
    case store::IAPsType::Video:
    case store::IAPsType::ResourcesFree:
      return BuyForFilm(item, purchase);
    case store::IAPsType::Purchase:
    case store::IAPsType::LootBox:
    case store::IAPsType::Lockpicks:
    case store::IAPsType::ExpBuy:
    case store::IAPsType::StartOffer:
    case store::IAPsType::ThingOffer:
      if (item.CostDublon > 0) return BuyForDublons(item, purchase);
      if (item._price > 0) return BuyForMoney(item, purchase);
      return Give(item, item.Rewards, purchase);  // the player has already watched the films for it
    default:
      return;  // other classes sell these
  }
}

void ModernShopManager::BuyForFilm(const store::IAPItem& item, const ShopPurchase& purchase) {
  if (GetWait(item) > 0) return;
  const auto onSeen = [=, this, &item](store::AdvertiseShow::Result result) {
    if (result != store::AdvertiseShow::Result::Success) return;
    if (HasWait(item)) _waits.Set(TimerOf(item), _timers.Get(TimerOf(item))->GetTimeInt() - 1, true);
    if (item.Type != store::IAPsType::ResourcesFree) return GiveForFilm(item, item.Rewards, purchase);
    const core::Ingredient reward = GetFilmReward(item);
    _filmRewards.erase(item.Uid);
    GiveForFilm(item, {reward}, purchase);
  };
  const bool isGold = item.Type == store::IAPsType::Video;
  _films.ShowVideo(purchase.Placement, onSeen, isGold ? "DublonsForVideo" : "ResourcesForVideo");
}

void ModernShopManager::ForVideo(const std::string& product, const std::string& place) {
  const store::IAPItem* const item = _products.Get(product);
  if (!item) return engine::LogError("the shop has no product called " + product);
  const auto onSeen = [this, item](store::AdvertiseShow::Result result) {
    if (result == store::AdvertiseShow::Result::Success) GiveForFilm(*item, item->Rewards, {});
  };
  _windows.Window<ui::YesNoPopupManager, ui::YesNoData>().Fire(
      {.Uid = place, .OnYes = [=, this] { _films.ShowVideo("shop", onSeen, place); }});
}

void ModernShopManager::OnAppWall(int dublons) {
  _analytics.AppwallCoinsGet();
  _dublonSignals.DublonAdd.Fire(dublons, "AppWall");
}

void ModernShopManager::GiveForFilm(const store::IAPItem& item, const Rewards& rewards,
                                    const ShopPurchase& purchase) {
  _analytics.ShowAdv(item.Uid);
  Give(item, rewards, purchase);
}

void ModernShopManager::BuyForDublons(const store::IAPItem& item, const ShopPurchase& purchase) {
  const auto onPaid = [=, this, &item] {
    _analytics.PurchaseForDublon(item.Uid);
    Give(item, item.Rewards, purchase);
  };
  _dublonSignals.DublonSubtract.Fire(
      {.Value = item.CostDublon, .OnEnough = onPaid, .Placement = purchase.Placement});
}

void ModernShopManager::BuyForMoney(const store::IAPItem& item, const ShopPurchase& purchase) {
  const auto onEnd = [=, this, &item](const store::Goods& goods, store::Response response) {
    if (!store::IsSuccess(response)) return;
    Give(item, goods.Reward, purchase);
    _films.DisableAdvertise();
  };
  _market.Buy(item.Uid, onEnd, purchase.Placement, InappRestoreManager::kShop);
}

/// Gives goods that were paid for earlier, perhaps in another life.
void ModernShopManager::OnRestore(const store::Goods& goods) {
  const bool isMailed = Send(goods.Reward);
  _films.DisableAdvertise();
  _timeOfferEnd.Fire(goods.Uid);
  const store::IAPItem* const item = _products.Get(goods.Uid);
  _sequencer.OpenWhenIdle<windows::PurchasePopupManager>(
      Thanks(item ? item->Icon_id : "", goods.Reward, isMailed));
}

void ModernShopManager::Give(const store::IAPItem& item, const Rewards& rewards,
                             const ShopPurchase& purchase) {
  _timeOfferEnd.Fire(item.Uid);
  if (purchase.IntoPockets) return PutInPockets(item, rewards, purchase);
  const bool isMailed = Send(rewards);
  _windows.Window<windows::PurchasePopupManager, windows::PurchasePopupValue>().Fire(
      Thanks(item.Icon_id, rewards, isMailed));
  ui::Do(purchase.OnBought);
}

/// Free building forgets the effect of items that work at once, so the mailbox keeps them for the ordinary
/// game.
bool ModernShopManager::Send(const Rewards& rewards) {
  bool isMailed = false;
  for (const core::Ingredient& reward : rewards) {
    if (PutOn(reward)) continue;
    const items::ItemsForAdd given{{reward.Thing.Uid, reward.Amount}};
    if (reward.Thing.Is("Dublon")) {
      _dublonSignals.DublonAdd.Fire(reward.Amount, "shop.purchase");
    } else if (WorksAtOnce(reward.Thing.Uid) && !core::SaveSwitches::SandboxEnabled) {
      _addItemGroup.Fire({.Items = given, .Placement = "shop"});
    } else {
      _mail.AddItems(given);
      isMailed = true;
    }
  }
  return isMailed;
}

bool ModernShopManager::PutOn(const core::Ingredient& reward) {
  const items::Item& item = _items.Get(reward.Thing.Uid);
  return item.Kind == items::ThingClass::Backpack && !core::SaveSwitches::SandboxEnabled &&
         _scene.Get<items::InventoryInfoManagerNEW>().DistributionItemOnBelt(item, 0);
}

void ModernShopManager::PutInPockets(const store::IAPItem& item, const Rewards& rewards,
                                     const ShopPurchase& purchase) {
  items::AddItemData request{.Placement = purchase.Placement, .IfNotEnoughPlaceThenSendToMail = true};
  for (const core::Ingredient& reward : rewards)
    if (!PutOn(reward)) request.Items.Items.push_back({reward.Thing.Uid, reward.Amount});
  request.OnSpaceEnough = [=, this, &item](bool all) {
    if (!all) return;  // another window tells of the mailbox then
    if (purchase.OnBought) return purchase.OnBought();
    _windows.Window<windows::PurchasePopupManager, windows::PurchasePopupValue>().Fire(
        Thanks(item.Icon_id, rewards, false));
  };
  request.Items.Items.empty() ? request.OnSpaceEnough(true) : _addItemGroup.Fire(request);
}

windows::PurchasePopupValue ModernShopManager::Thanks(const std::string& icon, const Rewards& rewards,
                                                      bool isMailed) const {
  const std::string& uid = rewards.front().Thing.Uid;
  const bool isOne = rewards.size() == 1;
  const bool isMoney = isOne && uid == "Dublon";
  std::vector<items::ItemForAdd> things;  // the icon tells the amount of a single thing
  for (const core::Ingredient& reward : rewards)
    things.push_back({reward.Thing.Uid, isOne ? 0 : reward.Amount});
  return {.IsMoney = isMoney,
          .IsBigIcon = true,
          .Icon = isOne && !isMoney ? _items.Get(uid).Icon : icon,  // each pack of gold has its own icon
          .Quantity = isOne ? rewards.front().Amount : 0,
          .IsTakeReward = !isMailed && !isMoney,
          .Things = std::move(things)};
}

}  // namespace game::shop
