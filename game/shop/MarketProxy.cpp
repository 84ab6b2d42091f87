#include "game/shop/MarketProxy.hpp"

#include <algorithm>

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/shop/PlayersAsBuyers.hpp"
#include "game/store/MarketProxy.hpp"
#include "game/windows/AlertPopups.hpp"

namespace game::shop {
namespace {

constexpr const char *kPurchases = "Market.Purchases", *kIsBuyer = "Market.IsBuyer";

void SetBuyer(bool isBuyer) {
  PlayersAsBuyers::IsBuyer = isBuyer;
  store::MarketProxy::IS_ONE_BUY = isBuyer;
}

}  // namespace

MarketProxy::MarketProxy() {
  _market.Initialize();
  SetBuyer(_data.GetBool(kIsBuyer));
}

void MarketProxy::Buy(const std::string& uid, OnComplete onComplete, const std::string& placement,
                      const std::string& restorePlace) {
  if (_internet && _internet->IsInternetNotAvailable())
    return _windows.Window<windows::AlertAttentionPopupManager, std::string>().Fire("NoInternet");
  auto purchases = _data.GetObject(kPurchases, Purchases());
  TakePlace(purchases, uid);
  purchases.Begun.push_back({uid, restorePlace});
  _data.SetObject(kPurchases, purchases);
  _data.Save(false);
  _buyers[uid] = {std::move(onComplete), placement};
  _market.Buy(uid);
}

std::string MarketProxy::Price(const std::string& uid) const {
  const std::string price = _market.Price(uid);
  return price.empty() ? kUnknown : price;
}

void MarketProxy::Tick() {
  for (const auto& ending : std::exchange(_market.Endings, {})) Complete(ending);
}

std::string MarketProxy::TakePlace(Purchases& purchases, const std::string& uid) {
  const auto begun = std::ranges::find(purchases.Begun, uid, &Beginning::Uid);
  if (begun == purchases.Begun.end()) return "";
  std::string place = begun->Place;
  purchases.Begun.erase(begun);
  return place;
}

/// The transaction is stored together with what it gave, and only then confirmed: whenever the game is
/// killed, the player has it once.
void MarketProxy::Complete(const store::MarketController::Ending& ending) {
  constexpr size_t kRemembered = 50;
  const store::IAPItem* const item = _products.Get(ending.Uid);
  if (!item || ending.Result == store::Response::Deferred) return;
  auto purchases = _data.GetObject(kPurchases, Purchases());
  const bool isSuccess = store::IsSuccess(ending.Result);
  if (isSuccess && std::ranges::count(purchases.Given, ending.Transaction)) return Confirm(ending.Uid);

  const std::string place = TakePlace(purchases, ending.Uid);
  const store::Goods goods{item->Uid, item->IsConsumable, item->Price, item->Rewards};
  if (const auto buyer = _buyers.extract(ending.Uid)) {
    if (isSuccess) _analytics.Purchase(goods.Uid, buyer.mapped().Placement);
    buyer.mapped().Complete(goods, ending.Result);
  } else if (!_restore.Restore(place, goods, ending.Result)) {
    return _market.Endings.push_back(ending);  // for the next scene
  }
  if (isSuccess) purchases.Given.push_back(ending.Transaction);
  if (purchases.Given.size() > kRemembered) purchases.Given.erase(purchases.Given.begin());
  _data.SetObject(kPurchases, purchases);
  if (!isSuccess) return;
  _data.SetBool(kIsBuyer, true);
  SetBuyer(true);
  _data.Save(false);
  Confirm(ending.Uid);
}

/// Once the frame is saved.
void MarketProxy::Confirm(const std::string& uid) {
  constexpr double kSaved = 1;  // second
  _outside.Later(_market, kSaved, [&market = _market, uid] { market.Confirm(uid); });
}

}  // namespace game::shop
