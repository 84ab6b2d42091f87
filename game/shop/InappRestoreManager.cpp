#include "game/shop/InappRestoreManager.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"

namespace game::shop {

void InappRestoreManager::Listen(const std::string& place, engine::Ref<engine::Alive> owner,
                                 OnRestore onRestore) {
  _managers[place] = {std::move(owner), std::move(onRestore)};
  if (!_restores.empty()) RestoreLater();
}

auto InappRestoreManager::RestoreSaveDataList::Find(const std::string& uid) const -> const RestoreSaveData* {
  const auto found = std::ranges::find(List, uid, &RestoreSaveData::Uid);
  return found == List.end() ? nullptr : &*found;
}

void InappRestoreManager::Save(const RestoreSaveDataList& list) {
  _dataService.SetObject(kData, list);
  _dataService.Save(false);
}

void InappRestoreManager::AddInapp(const std::string& uid, const std::string& place,
                                   std::vector<store::Valuable> things) {
  RestoreSaveDataList data = Load();
  std::erase_if(data.List, [&](const RestoreSaveData& each) { return each.Uid == uid; });
  data.List.push_back({uid, place, std::move(things)});
  Save(data);
}

void InappRestoreManager::RemoveInapp(const std::string& uid) {
  RestoreSaveDataList data = Load();
  if (std::erase_if(data.List, [&](const RestoreSaveData& each) { return each.Uid == uid; }) > 0) Save(data);
}

bool InappRestoreManager::HasOwnReward(const std::string& uid) const {
  const store::IAPItem* const item = _products.Get(uid);
  return item && item->Type != store::IAPsType::ResourceCategory && item->Type != store::IAPsType::FundedBox;
}

void InappRestoreManager::AddRestoreInapp(store::Goods goods, Deliver deliver) {
  const RestoreSaveDataList data = Load();
  const RestoreSaveData* const inapp = data.Find(goods.Uid);
  if (!inapp) engine::LogWarning("[Poldra] InappRestoreManager uid " + goods.Uid + " not found!");
  const store::IAPItem* const item = _products.Get(goods.Uid);
  const bool isFund = item && item->Type == store::IAPsType::FundedBox;
  if (!HasOwnReward(goods.Uid)) {
    if (!inapp && !isFund)
      return engine::LogError("nobody knows what " + goods.Uid + " was paid for; the store keeps it");
    goods.Reward.clear();
  }
  if (inapp && !inapp->Things.empty()) goods.Reward = inapp->Things;
  const bool isPocket = !goods.Reward.empty() && goods.Reward.front().Thing.Is("Inventory");
  std::erase_if(_restores, [&](const RestoreData& each) { return each.Goods.Uid == goods.Uid; });
  _restores.push_back({inapp      ? inapp->Place
                       : isFund   ? kFund
                       : isPocket ? kPockets
                                  : kShop,
                       std::move(goods), std::move(deliver)});
  RestoreLater();
}

void InappRestoreManager::RestoreLater() {
  constexpr double kPause = 5;  // seconds
  _stubs.Later(*this, kPause, [this] { RestoreInapps(); });
}

auto InappRestoreManager::SellerAt(const std::string& place) const -> const Seller* {
  const auto seller = _managers.find(place);
  return seller == _managers.end() || !seller->second.Owner ? nullptr : &seller->second;
}

void InappRestoreManager::RestoreInapps() {
  for (const RestoreData& restore : std::exchange(_restores, {})) {
    const Seller* seller = SellerAt(restore.Place);
    if (!seller && restore.Place != kExperience && !restore.Goods.Reward.empty()) seller = SellerAt(kShop);
    if (!seller) {
      engine::LogWarning("[Poldra] RestoreInapps manager with place " + restore.Place + " not found!");
      _restores.push_back(restore);  // a later scene may have the seller
      continue;
    }
    restore.Deliver([&] {
      seller->OnRestore(restore.Goods);
      RemoveInapp(restore.Goods.Uid);
    });
  }
}

}  // namespace game::shop
