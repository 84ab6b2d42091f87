// The game's only road to purchases for real money. Those that have ended wait here for the scene that gives
// what was paid for.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/services/Store.hpp"
#include "game/store/Market.hpp"
#include "game/store/Products.hpp"

namespace game::store {

class MarketController : public engine::Alive, public engine::StoreListener {
 public:
  struct Ending {
    std::string Uid, Transaction;
    Response Result = Response::Ok;
  };

  /// Connects to the store, if it isn't there yet; nobody waits for it.
  void Initialize();
  void Buy(const std::string& uid) { _store.Buy(uid); }
  /// What was paid for is saved. Until then the store reports the purchase at every start.
  void Confirm(const std::string& uid) { _store.Confirm(uid); }
  std::string Price(const std::string& uid) const;  // as the store writes it; "" while it says nothing

  std::vector<Ending> Endings;

 private:
  void OnStoreReady() override {}
  void OnStoreFailed(const std::string& reason) override;
  void OnBought(const engine::Product& product) override { End(product, Response::Ok); }
  void OnBuyFailed(const engine::Product& product, const std::string&) override {
    End(product, Response::Failed);
  }
  void OnDeferred(const engine::Product& product) override { End(product, Response::Deferred); }
  void End(const engine::Product& product, Response result) {
    Endings.push_back({product.Id, product.Transaction, result});
  }

  engine::Store& _store = engine::Bound();
  const IAPsDataBase& _products = engine::Bound();
  bool _isStarted = false;
};

}  // namespace game::store
