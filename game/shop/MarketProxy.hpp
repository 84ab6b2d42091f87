// The one door to the store for windows and offers.
#pragma once

#include <map>
#include <optional>

#include "engine/base/Lasting.hpp"
#include "engine/container/Life.hpp"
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
  /// Whoever dies meanwhile can choose a way back, although the store has not answered.
  ~MarketProxy() override { StopWaiting(); }

  /// `placement` is for the analytics. `onComplete` is told only while the player is held waiting: a purchase
  /// that completes later reaches whoever listens at `restorePlace`, for by then the player does something
  /// else. What is sold as a list has its `things` in place of the product's own.
  void Buy(const std::string& uid, OnComplete onComplete, const std::string& placement,
           const std::string& restorePlace, std::vector<store::Valuable> things = {});
  /// The callback gets this very record.
  void Buy(const store::Goods& goods, const OnComplete& onComplete, const std::string& placement,
           const std::string& restorePlace) {
    const auto complete = [=](const store::Goods&, store::Response response) { onComplete(goods, response); };
    Buy(goods.Uid, complete, placement, restorePlace);
  }
  /// Brings back what was bought for good, and tells what came of it.
  void Restore();
  /// Hears of each purchase.
  void ListenOneBuy(std::function<void()> action) { _onOneBuy = std::move(action); }

  static constexpr const char* kUnknown = "-";
  /// As the store writes it, or `kUnknown`.
  std::string Price(const std::string& uid);
  /// It was bought, and has neither come nor been refused.
  bool IsAwaited(const std::string& uid) const {
    const store::Goods* const goods = _goods.Get(uid);
    return goods && _market.IsAwaited(*goods);
  }
  bool HasPrice(const std::string& uid) const { return _goods.Get(uid) && !_market.Price(uid).empty(); }
  double PriceDecimal(const store::Goods& goods) const { return _market.PriceDecimal(goods); }
  std::string Currency(const store::Goods& goods) const { return _market.LocalizedCurrency(goods); }
  bool IsMarketInitialized() const { return _market.IsStoreInitialized(); }
  bool IsCanBuy(const std::string& uid) const;

  void Tick() override;

 private:
  /// Hears the store's answer.
  struct Waiting : engine::Alive {};
  /// The store is asked once a save names the purchase: what comes after a power cut finds its place then.
  struct Wish {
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
  /// Why nothing can be bought, or "".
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
  std::map<std::string, bool> _hasPrice;  // as it was told last
  std::optional<Waiting> _waiting;        // while the player can do nothing else
  Wish _wish;                             // that the store has yet to hear of
  float _patience = 0;                    // seconds until he goes on without an answer
};

}  // namespace game::shop
