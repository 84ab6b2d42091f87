// All purchases for real money. The store keeps each purchase until the player has the goods and they are
// saved.
#pragma once

#include <map>
#include <optional>

#include "engine/container/Signal.hpp"
#include "engine/services/Store.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/core/DataService.hpp"
#include "game/store/Products.hpp"
#include "game/ui/Localization.hpp"

namespace game::analytics {
class AnalyticsManager;
class SocialAnalytics;
}  // namespace game::analytics
namespace game::save {
struct BeforeCommit;
}

namespace game::store {

enum class Response {
  Ok,
  Deferred,  // waits for approval
  NotValid,  // refused by the store
  Failed,    // given up by the player
  InternetConnectionError,
  InternalError,  // the store isn't there
  OkFake,
  OkTest
};

inline bool IsSuccess(Response response) {
  return response == Response::Ok || response == Response::OkFake || response == Response::OkTest;
}

class MarketController : public engine::Alive, public engine::StoreListener {
 public:
  using OnComplete = std::function<void(const Goods&, Response)>;
  using OnRestore = std::function<void(const engine::Product&, const Goods&, Response)>;

  MarketController();

  /// Fires for each purchase whose goods the player has been given.
  engine::Signal<const MarketUid&> OnInventoryTake;

  /// Connects to the store, unless that has been done.
  void Initialize();
  bool IsStoreInitialized() const { return _isStoreInitialized; }
  /// Calls `onInitialize` whenever the store has connected or has failed to, with true or false.
  void ListenInitialize(engine::Ref<engine::Alive> owner, std::function<void(bool)> onInitialize);
  /// Calls `onRestore` for purchases that ended while no buyer waited for them, also before this call.
  /// `onRestore` has to call `Give` for what was paid for.
  void ListenRestore(engine::Ref<engine::Alive> owner, OnRestore onRestore);

  /// On success `onComplete` gives the goods before it returns. If `owner` has gone meanwhile, they are
  /// restored later.
  void Buy(const Goods& goods, engine::Ref<engine::Alive> owner, OnComplete onComplete);
  /// Buys the goods with this uid. Throws for an unknown uid.
  void Buy(const std::string& uid, engine::Ref<engine::Alive> owner, OnComplete onComplete);
  /// Calls `give`, which gives the player the goods. Confirms the purchase to the store once they are saved.
  void Give(const engine::Product& product, const std::function<void()>& give);
  /// Keeps back what is paid for until the next scene, because a new life begins and the old one isn't saved.
  void HoldBack() { _isHeld = true; }

  const MarketUid* GetUid(const std::string& uid) const { return _uids.Get(uid); }
  bool CanBuy(const Goods& goods) const;
  bool CanBuy(const std::string& uid) const;
  /// Whether the goods were asked for, and are neither refused nor given yet.
  bool IsPending(const Goods& goods) const;
  /// Whether the goods were paid for, and wait here until somebody gives them.
  bool IsUndelivered(const Goods& goods) const;
  /// Whether the goods can be bought only once, and were, perhaps under another name.
  bool IsOwned(const Goods& goods) const;

  /// Asks the store for non-consumable purchases. `onDone` isn't called when the store doesn't answer.
  void Restore(engine::Ref<engine::Alive> owner, std::function<void(bool)> onDone);
  /// Whether some of what was paid for is yet to be given.
  bool HasUndelivered() const;

  std::string Price(const Goods& goods) const;
  std::string Price(const std::string& uid) const;
  double PriceDecimal(const Goods& goods) const;
  std::string CurrencyCode(const Goods& goods) const;       // such as "USD"
  std::string LocalizedCurrency(const Goods& goods) const;  // such as "$"

 private:
  struct Ending {
    engine::Product Product;
    Response Result = Response::Ok;
  };

  void OnStoreReady() override { OnSetUp(true); }
  void OnStoreFailed(const std::string& reason) override;
  void OnBought(const engine::Product& product) override;
  void OnBuyFailed(const engine::Product& product, const std::string& reason) override;
  void OnDeferred(const engine::Product& product) override { End(product, Response::Deferred); }

  void OnSetUp(bool isInitialized);
  /// Tells the buyer who waits, or else hands the purchase over to be restored.
  void End(const engine::Product& product, Response response);
  void HandOver(const Ending& ending);
  void OnSaved();

  const engine::Product* Find(const Goods& goods) const;
  /// Null when the tables no longer have the product.
  const Goods* GoodsOf(const engine::Product& product) const;
  /// These goods and, if they can be bought only once, all others of that kind with the same reward.
  std::vector<const Goods*> SameAs(const Goods& goods) const;
  std::string KeyOf(const engine::Product& product) const;
  bool IsGiven(const engine::Product& product) const;

  struct Buyer {
    engine::Ref<engine::Alive> Owner;
    OnComplete Complete;
    double Price = 0;
    std::string Currency;
  };
  const IAPsDataBase& _products = engine::Bound();
  const MarketUidsDataBase& _uids = engine::Bound();
  const GoodsDataBase& _goods = engine::Bound();
  engine::Store& _store = engine::Bound();
  engine::SettingsStore& _settings = engine::Bound();
  save::BeforeCommit& _beforeCommit = engine::Bound();
  core::IDataService& _data = engine::Bound();
  analytics::AnalyticsManager& _metrics = engine::Bound();
  analytics::SocialAnalytics& _social = engine::Bound();
  ui::ILocalization& _localization = engine::Bound();

  std::vector<std::pair<engine::Ref<engine::Alive>, std::function<void(bool)>>> _onInitialize;
  std::map<std::string, Buyer> _await;  // by the uid of the goods
  std::vector<Ending> _ended;           // purchases without a waiting buyer
  std::pair<engine::Ref<engine::Alive>, OnRestore> _onRestore;
  std::vector<std::string> _unconfirmed;  // store ids of what was given
  bool _isStoreInitialized = false, _isHeld = false;
};

}  // namespace game::store
