// Counts what purchases for money have given, and can barter with it. The game uses neither at present.
#pragma once

#include <functional>
#include <list>

#include "engine/container/Signal.hpp"
#include "game/core/DataService.hpp"
#include "game/store/Products.hpp"

namespace game::store {

class MarketController;
struct Product;
struct Products;

/// What a barter takes, and what it gives.
struct Purchase {
  std::string Uid;
  std::vector<Valuable> Products;
  std::vector<Valuable> Price;
  FIELDS(Purchase, Uid, Products, Price)
};
struct Purchases : MerchantArray<Purchase> {};

/// The count of each item that purchases have given. Counts are saved, and start at 0 in each life.
class MerchantInventory : public engine::Alive {
 public:
  using OnChange = std::function<void(const std::string& product, int amount)>;

  MerchantInventory();

  const Product* Find(const std::string& product) const;  // null when no purchase gives it
  int Count(const std::string& product) const { return _dataService.GetInt(Uid(product)); }
  bool Has(const std::string& product) const { return Count(product) > 0; }
  bool Contains(const std::string& product) const { return _dataService.Has(Uid(product)); }
  void Set(const std::string& product, int quantity);
  void Give(const std::string& product, int quantity);
  void Give(const std::vector<Valuable>& valuables);
  /// Returns false and takes nothing when there are fewer than `quantity`.
  bool Take(const std::string& product, int quantity);
  void Take(const std::vector<Valuable>& valuables);

  /// `callback` gets the new count, but after `Give` only how many were given. No calls come once `owner` is
  /// gone.
  void AddTrigger(const std::string& product, engine::Ref<engine::Alive> owner, OnChange callback);
  void RemoveTrigger(const std::string& product, const engine::Alive& owner);

  static std::string Uid(const std::string& product) { return "orvel.merchant." + product; }

 private:
  void OnInventoryTake(const MarketUid& bought);
  void Tell(const std::string& product, int amount);

  struct Trigger {
    std::string Target;
    engine::Ref<engine::Alive> Owner;
    OnChange Callback;
  };
  core::IDataService& _dataService = engine::Bound();
  const GoodsDataBase& _goodsDataBase = engine::Bound();
  const Products& _products = engine::Bound();
  std::vector<Trigger> _triggers;
};

/// A thing that can be owned or given.
struct Product {
  std::string Uid;
};
/// Each item that some purchase gives.
struct Products : MerchantArray<Product> {
  Products();
};

// The barter: what its table has, what was added while the game runs, and the trade itself. Nothing in the
// game uses it at present.

class DynamicProducts {
 public:
  const Product* Get(const std::string& uid) const;
  bool Contains(const std::string& uid) const { return FindAdded(uid); }
  const Product& Add(const std::string& uid);
  size_t Remove(const std::string& uid) {
    return std::erase_if(_dynamic, [&](const Product& each) { return each.Uid == uid; });
  }

 private:
  const Product* FindAdded(const std::string& uid) const;

  const Products& _products = engine::Bound();
  std::list<Product> _dynamic;
};

class DynamicPurchases {
 public:
  const Purchase* Get(const std::string& uid) const;

  std::list<Purchase> Dynamic;

 private:
  const Purchases& _purchases = engine::Bound();
};

class MerchantController {
 public:
  using OnBuy = std::function<void(const Purchase&)>;

  bool Buy(const Purchase& purchase, const OnBuy& handler = nullptr);
  bool Buy(const std::string& uid, const OnBuy& handler = nullptr);
  bool IsAffordable(const Purchase& purchase) const;
  int Count(const std::string& uid) const { return _inventory.Count(uid); }
  const Purchase* Find(const std::string& uid) const { return _purchases.Get(uid); }

  std::optional<Purchase> LastPurchase;

 private:
  MerchantInventory& _inventory = engine::Bound();
  const Purchases& _purchases = engine::Bound();
};

}  // namespace game::store
