// Buys things for real money. A purchase stays with the store until the game confirms it: a game that was
// closed, or crashed, in between hears of it again at the next start.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/services/ServiceStubs.hpp"

namespace engine {

struct Product {
  std::string Id;
  double Price = 0;
  bool IsConsumable = true;  // can be bought again once it is confirmed

  // What the store adds.
  std::string PriceText;  // with the currency's sign, as the player's country writes it
  std::string Currency;   // such as "USD"
  bool IsAvailable = false;
  bool HasReceipt = false;  // bought, and not used up
  bool IsOpen = false;      // asked for, and neither refused nor confirmed
  std::string Transaction;
};

/// Implemented by an object that is Alive.
class StoreListener {
 public:
  virtual ~StoreListener() = default;
  virtual void OnStoreReady() = 0;
  virtual void OnStoreFailed(const std::string& reason) = 0;
  /// Called for each purchase, and at each later start again until the purchase is confirmed, even when the
  /// product is no longer for sale.
  virtual void OnBought(const Product& product) = 0;
  /// `reason` is "" when the player has changed his mind.
  virtual void OnBuyFailed(const Product& product, const std::string& reason) = 0;
  /// Somebody has to approve the purchase; it is bought or fails later.
  virtual void OnDeferred(const Product& product) = 0;
};

class Store {
 public:
  virtual ~Store() = default;

  /// Sets the store up with the products that it sells. Only the listener of the last call hears anything.
  /// After a failure `Start` can be called again.
  virtual void Start(std::vector<Product> products, Ref<StoreListener> listener) = 0;
  /// None when the store isn't ready or doesn't know the product.
  virtual const Product* Find(const std::string& id) const = 0;
  /// Asks the player, who knows the product as `title`.
  virtual void Buy(const std::string& id, const std::string& title) = 0;
  virtual void Confirm(const std::string& id) = 0;
  /// Calls `OnBought` again for what was bought for good, then `done` with whether that worked.
  virtual void Restore(Ref<Alive> owner, std::function<void(bool)> done) = 0;
};

/// A stand-in that takes no money.
std::unique_ptr<Store> MakeStubStore(ServiceStubs& stubs);

}  // namespace engine
