// Windows and offers buy from the store only through this class.
#pragma once

#include <map>
#include <optional>

#include "engine/base/Lasting.hpp"
#include "engine/container/LifeCycle.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/core/Loading.hpp"
#include "game/save/InternetReachability.hpp"
#include "game/shop/InappRestoreManager.hpp"
#include "game/store/MarketController.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::core {
class GameTimeManager;
}
namespace game::player {
class PlayerManager;
}
namespace game::shop {

class MarketProxy : public engine::Alive, public engine::ITickable {
 public:
  using OnComplete = store::MarketController::OnComplete;

  static inline engine::Lasting<bool> IS_ONE_BUY{false};  // the player has bought something, ever

  MarketProxy();
  /// Takes the loading sign away when the scene ends before the store has answered.
  ~MarketProxy() override { StopWaiting(); }

  /// `placement` is for the analytics. `onComplete` runs only while the player waits for the store. What the
  /// store completes later goes to the listener of `InappRestoreManager` at `restorePlace`. If there are
  /// `things`, they replace the product's own reward.
  void Buy(const std::string& uid, OnComplete onComplete, const std::string& placement,
           const std::string& restorePlace, std::vector<store::Valuable> things = {});
  /// `onComplete` gets these `goods`, whatever the store's record says.
  void Buy(const store::Goods& goods, const OnComplete& onComplete, const std::string& placement,
           const std::string& restorePlace) {
    const auto complete = [=](const store::Goods&, store::Response response) { onComplete(goods, response); };
    Buy(goods.Uid, complete, placement, restorePlace);
  }
  /// Restores products that can be bought only once, and tells the player the result.
  void Restore();
  /// `action` runs after each successful purchase.
  void ListenOneBuy(std::function<void()> action) { _onOneBuy = std::move(action); }

  static constexpr const char* kUnknown = "-";
  /// The price as the store writes it, or `kUnknown`.
  std::string Price(const std::string& uid);
  /// Whether the product was ordered, and is neither given nor refused yet.
  bool IsPending(const std::string& uid) const {
    const store::Goods* const goods = _goods.Get(uid);
    return goods && _market.IsPending(*goods);
  }
  bool HasPrice(const std::string& uid) const { return _goods.Get(uid) && !_market.Price(uid).empty(); }
  double PriceDecimal(const store::Goods& goods) const { return _market.PriceDecimal(goods); }
  std::string Currency(const store::Goods& goods) const { return _market.LocalizedCurrency(goods); }
  bool IsMarketInitialized() const { return _market.IsStoreInitialized(); }
  bool IsCanBuy(const std::string& uid) const;

  void Tick() override;

 private:
  /// Owns the store's callbacks while the player waits. Later answers don't reach `onComplete`.
  struct Waiting : engine::Alive {};
  /// A purchase that is noted in a save before the store hears of it. So the player gets the goods after a
  /// power cut, too.
  struct UnsentPurchase {
    std::string Uid;
    std::function<void()> Ask;
    bool IsSaved = false;
  };

  void OnSaved();
  void OnRefused();
  void AskStore();

  void Complete(const store::Goods& goods, store::Response response, const std::string& placement);
  void ListenRestore();
  void OnRestored(const engine::Product& product, const store::Goods& goods, store::Response response);
  void Report(const store::Goods& goods, store::Response response, const std::string& placement);
  void SetOneBuy();
  /// The key of the text that tells why these goods can't be bought, or "".
  std::string WhyNot(const store::Goods& goods) const;
  void Tell(const std::string& text);
  void Wait();
  void StopWaiting();

  store::MarketController& _market = engine::Bound();
  const store::GoodsDataBase& _goods = engine::Bound();
  InappRestoreManager& _restore = engine::Bound();
  core::IDataService& _data = engine::Bound();
  engine::SettingsStore& _settings = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  const core::GameTimeManager& _playTime = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  save::IInternetReachability* _internet = engine::Bound();
  engine::Ref<core::Loading> _loading = engine::Bound<core::Loading*>();

  std::function<void()> _onOneBuy;
  std::map<std::string, bool> _hasPrice;  // by product, as last reported
  std::optional<Waiting> _waiting;        // while the player can do nothing else
  UnsentPurchase _unsent;                 // the purchase that the store has yet to hear of
  float _patience = 0;                    // seconds until the player goes on without an answer
};

}  // namespace game::shop
