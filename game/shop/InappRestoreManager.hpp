// A purchase can complete long after it was started, even after a restart. The service that sold the goods,
// here called their seller, then gives them to the player.
#pragma once

#include <functional>
#include <map>

#include "engine/services/ServiceStubs.hpp"
#include "game/core/DataService.hpp"
#include "game/store/Products.hpp"

namespace game::shop {

class InappRestoreManager : public engine::Alive {
 public:
  /// Gives the goods to the player. If a list of things was bought, the goods have them as their reward.
  using OnRestore = std::function<void(const store::Goods&)>;

  /// `place` is the seller's name in the list of started purchases.
  void Listen(const std::string& place, engine::Ref<engine::Alive> owner, OnRestore onRestore);

  /// Remembers an open purchase: its seller, and the things if a list of them was bought.
  void AddInapp(const std::string& uid, const std::string& place, std::vector<store::Valuable> things);
  void RemoveInapp(const std::string& uid);
  bool HasInapp(const std::string& uid) const { return Load().Find(uid); }

  /// Calls `give`, which hands the goods to their seller, and tells the store that they were given.
  using Deliver = std::function<void(const std::function<void()>& give)>;
  /// Delivers the goods five seconds later. If this scene doesn't have their seller, the shop gives them.
  /// Without a shop they wait for a later scene. Experience, and goods without a reward, always wait for
  /// their own seller.
  void AddRestoreInapp(store::Goods goods, Deliver deliver);
  void RestoreInapps();  // delivers the waiting goods now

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

  /// False for unknown products, lists of things and boxes of the fund. The table has only a placeholder for
  /// the last two.
  bool HasOwnReward(const std::string& uid) const;

  const store::IAPsDataBase& _products = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  engine::ServiceStubs& _stubs = engine::Bound();
  std::vector<RestoreData> _restores;
  std::map<std::string, Seller> _managers;
};

}  // namespace game::shop
