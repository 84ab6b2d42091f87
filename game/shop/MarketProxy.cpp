#include "game/shop/MarketProxy.hpp"

#include <stdexcept>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/services/Dialog.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/PlayTime.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/ui/AlertPopups.hpp"

namespace game::shop {
namespace {

constexpr const char *kOneBuy = "player.one.buy", *kOlderOneBuy = "Market.IsBuyer";
constexpr float kPatience = 12;  // seconds

}  // namespace

MarketProxy::MarketProxy() {
  _settings.Committed.Listen(this, &MarketProxy::OnSaved);
  _settings.Refused.Listen(this, &MarketProxy::OnRefused);
  IS_ONE_BUY = _data.GetBool(kOneBuy) || _data.GetBool(kOlderOneBuy);
  _market.Initialize();
  ListenRestore();
}

void MarketProxy::ListenRestore() {
  _market.ListenRestore(this, [this](const auto& product, const auto& goods, store::Response response) {
    OnRestored(product, goods, response);
  });
}

void MarketProxy::Buy(const std::string& uid, OnComplete onComplete, const std::string& placement,
                      const std::string& restorePlace, std::vector<store::Valuable> things) {
  const store::Goods* const goods = _goods.Get(uid);
  if (!goods) throw std::invalid_argument("nobody sells " + uid);
  if (_market.IsUndelivered(*goods) && !_restore.HasInapp(uid)) {
    // A power cut has lost the note of this purchase.
    _restore.AddInapp(uid, restorePlace, std::move(things));
    ListenRestore();
    return Tell("PurchaseOpen");
  }
  if (const std::string why = WhyNot(*goods); !why.empty()) return Tell(why);
  Wait();
  store::Goods bought = *goods;
  if (!things.empty()) bought.Reward = things;
  _unsent = {uid, [=, this] {
               _market.Buy(*goods, *_waiting, [=, this](const store::Goods&, store::Response response) {
                 StopWaiting();
                 const std::string offer = std::exchange(*analytics::AnalyticsPoldra::OFFER_PLACE, "");
                 onComplete(bought, response);
                 Complete(bought, response, offer.empty() ? placement : offer);
               });
             }};
  // A store that isn't ready refuses. `AddInapp` would overwrite the note of an earlier purchase of the
  // product that may still be open.
  if (!_market.IsStoreInitialized()) return AskStore();
  _restore.AddInapp(uid, restorePlace, std::move(things));
}

/// Leaves it to `Tick` to ask the store. Asked here, the store might give the goods during this save, which
/// would then hold only a part of the purchase.
void MarketProxy::OnSaved() { _unsent.IsSaved = true; }

void MarketProxy::OnRefused() {
  if (!_unsent.Ask) return;
  const std::string uid = _unsent.Uid;
  StopWaiting();
  _restore.RemoveInapp(uid);
  Tell("PurchaseNotSaved");
}

void MarketProxy::AskStore() {
  const UnsentPurchase purchase = std::exchange(_unsent, {});
  purchase.Ask();
}

std::string MarketProxy::WhyNot(const store::Goods& goods) const {
  if (_internet && _internet->IsInternetNotAvailable()) return "NoInternet";
  if (_market.IsPending(goods)) return "PurchaseOpen";
  return _market.IsOwned(goods) ? "PurchaseOwned" : "";
}

void MarketProxy::Complete(const store::Goods& goods, store::Response response,
                           const std::string& placement) {
  switch (response) {
    case store::Response::Deferred:
      return Tell("PurchaseDeferred");
    case store::Response::InternalError:
      return Tell("StoreClosed");
    case store::Response::NotValid:
      Tell("PurchaseRefused");
      break;
    default:
      break;
  }
  _restore.RemoveInapp(goods.Uid);
  if (!placement.empty()) Report(goods, response, placement);
  if (store::IsSuccess(response)) SetOneBuy();
}

void MarketProxy::Report(const store::Goods& goods, store::Response response, const std::string& placement) {
  if (response == store::Response::OkFake) _analytics.PurchaseFake(goods.Uid, placement);
  if (response == store::Response::OkTest) _analytics.PurchaseTest(goods.Uid, placement);
  if (response != store::Response::Ok) return;
  _analytics.Purchase(goods.Uid, placement);
  if (IS_ONE_BUY) return;
  const save::PlayerJson* const player = _players.GetPlayerJson();
  _analytics.FirstBuySend("game.firstpurchase", {{"level", player ? player->Level + 1 : 0},
                                                 {"name", goods.Uid},
                                                 {"price", _market.Price(goods)},
                                                 {"days", _playTime.GetDays()},
                                                 {"offers", _data.GetInt("offers.count")}});
}

void MarketProxy::SetOneBuy() {
  _data.SetBool(kOneBuy, true);
  _data.Save(false);
  IS_ONE_BUY = true;
  if (_onOneBuy) _onOneBuy();
}

void MarketProxy::OnRestored(const engine::Product& product, const store::Goods& goods,
                             store::Response response) {
  if (response == store::Response::Deferred) return;
  if (!store::IsSuccess(response)) return _restore.RemoveInapp(goods.Uid);
  _restore.AddRestoreInapp(goods, [=, this](const std::function<void()>& give) {
    _market.Give(product, [&] {
      give();
      SetOneBuy();
    });
  });
}

void MarketProxy::Restore() {
  if (_internet && _internet->IsInternetNotAvailable()) return Tell("NoInternet");
  Wait();
  _market.Restore(*_waiting, [this](bool isDone) {
    StopWaiting();
    Tell(!isDone ? "StoreClosed" : _market.HasUndelivered() ? "RestorePurchases" : "NothingToRestore");
  });
}

std::string MarketProxy::Price(const std::string& uid) {
  const std::string price = _goods.Get(uid) ? _market.Price(uid) : "";
  const bool isKnown = !price.empty();
  if (const auto told = _hasPrice.find(uid); told == _hasPrice.end() || told->second != isKnown) {
    _hasPrice[uid] = isKnown;
    if (!isKnown) engine::LogError("нет цены для " + uid);
    isKnown ? _analytics.CostLoadSuccessEvent(uid) : _analytics.CostLoadFailureEvent(uid);
  }
  return isKnown ? price : kUnknown;
}

/// Without a network this is false even for products that cost no money.
bool MarketProxy::IsCanBuy(const std::string& uid) const {
  const store::Goods* const goods = _goods.Get(uid);
  if (!goods || (_internet && _internet->IsInternetNotAvailable())) return false;
  return goods->Price == 0 || _market.CanBuy(*goods);
}

void MarketProxy::Tell(const std::string& text) {
  _windows.Window<ui::AlertAttentionPopupManager, std::string>().Fire(text);
}

void MarketProxy::Wait() {
  _waiting.emplace();
  _patience = kPatience;
  if (_loading) _loading->Hold();
}

void MarketProxy::StopWaiting() {
  if (_waiting && _loading) _loading->Stop();
  _waiting.reset();
  _unsent = {};
}

/// Asks the store once the purchase is noted in a save, and stops waiting for the answer after `kPatience`.
/// The time in which the store's own question is on the screen doesn't count.
void MarketProxy::Tick() {
  if (_unsent.Ask && _unsent.IsSaved) _settings.FlushToDisk() ? AskStore() : OnRefused();
  if (!_waiting || engine::Dialog::IsShown()) return;
  if ((_patience -= engine::clock::RealDelta()) > 0) return;
  StopWaiting();
  Tell("StoreSilent");
}

}  // namespace game::shop
