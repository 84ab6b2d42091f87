// A purchase can complete long after it was started, even after a restart. It then reaches whoever sells it.
#pragma once

#include <functional>
#include <map>

#include "engine/services/Outside.hpp"
#include "game/core/DataService.hpp"
#include "game/store/Products.hpp"

namespace game::shop {

class InappRestoreManager : public engine::Alive {
 public:
  /// Gives the goods. What was paid for as a list of things has them as its reward.
  using OnRestore = std::function<void(const store::Goods&)>;

  /// `place` is the seller's name in the list of started purchases.
  void Listen(const std::string& place, engine::Ref<engine::Alive> owner, OnRestore onRestore);

  /// The place and, for what is sold as a list, the things are remembered while the purchase is open.
  void AddInapp(const std::string& uid, const std::string& place, std::vector<store::Valuable> things);
  void RemoveInapp(const std::string& uid);
  bool HasInapp(const std::string& uid) const { return Load().Find(uid); }

  /// Gets a call that hands the goods to their place.
  using Deliver = std::function<void(const std::function<void()>& give)>;
  /// Delivers them five seconds later. What no place of this scene sells is given by the shop; without one it
  /// waits.
  void AddRestoreInapp(store::Goods goods, Deliver deliver);
  void RestoreInapps();  // what waits, now

  static constexpr const char *kData = "restore.inapp.data", *kShop = "ModernShopWindow",
                              *kPockets = "AddInventory", *kFund = "FundedBoxShop",
                              *kExperience = "ExpBuyWindow";

 private:
  struct RestoreSaveData {
    std::string Uid, Place;
    std::vector<store::Valuable> Things;
    FIELDS(RestoreSaveData, Uid, Place, Things)
  };
  struct RestoreSaveDataList {
    std::vector<RestoreSaveData> List;
    FIELDS(RestoreSaveDataList, List)

    const RestoreSaveData* Find(const std::string& uid) const;
  };
  struct RestoreData {
    std::string Place;
    store::Goods Goods;
    InappRestoreManager::Deliver Deliver;
  };
  struct Seller {
    engine::Ref<engine::Alive> Owner;
    InappRestoreManager::OnRestore OnRestore;
  };

  void RestoreLater();
  const Seller* SellerAt(const std::string& place) const;
  RestoreSaveDataList Load() const { return _dataService.GetObject(kData, RestoreSaveDataList()); }
  void Save(const RestoreSaveDataList& list);

  /// What the product's own row holds is given, and no placeholder for it.
  bool HasOwnReward(const std::string& uid) const;

  const store::IAPsDataBase& _products = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  engine::Outside& _outside = engine::Bound();
  std::vector<RestoreData> _restores;
  std::map<std::string, Seller> _managers;
};

}  // namespace game::shop
