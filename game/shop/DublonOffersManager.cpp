#include "game/shop/DublonOffersManager.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/save/UpdateManager.hpp"
#include "game/shop/OneItemOffer.hpp"
#include "game/shop/PlayersAsBuyers.hpp"

namespace game::shop {

DublonOffersManager::DublonOffersManager() {
  engine::Bound<core::DublonSignals::DublonsRefresh>().Listen(this, &DublonOffersManager::OnRefresh);
}

/// After an update of the game, players in the new group of the trial "offer_dublon" who are at the payers'
/// second pack go back to the first.
void DublonOffersManager::BeginAnew() {
  if (std::exchange(_hasBegun, true) || _counters.Counter != 1) return;
  if (_group != core::AbTestGroupName::New_Impression_Offer_Dublon) return;
  if (std::exchange(*save::UpdateManager::IsUpdateGame, false)) _counters.Counter = 0;
}

const std::string& DublonOffersManager::Current() {
  const bool isPayer = *MarketProxy::IS_ONE_BUY;
  // The payers' list begins with a pack that was offered before the first payment, so that pack is left out.
  if (isPayer && _counters.FirstCounter > 0 && _counters.Counter == 0) _counters = {0, 1};
  const auto& offers = isPayer ? _settings.DublonOffers(_group) : _settings.StartDublonOffers(_group);
  int& place = isPayer ? _counters.Counter : _counters.FirstCounter;
  place = std::clamp(place, 0, static_cast<int>(offers.size()) - 1);
  return offers[place];
}

bool DublonOffersManager::Open(int needMoney, const std::string& place, const std::string& text) {
  BeginAnew();
  std::string iap = Current();
  const bool isEnough = CheckMoneyEnough(iap, needMoney);
  if (!isEnough) iap = GetOfferUidWithEnoughMoney(needMoney);
  if (!_market.IsCanBuy(iap)) return false;
  if (isEnough && !MarketProxy::IS_ONE_BUY) ++_counters.FirstCounter;
  Save();
  if (needMoney > 0) ShowFreeCoins();
  _analytics.DublonOfferShow(iap, place);
  _windows.Window<OneItemOfferManager, OneItemOfferValue>().Fire({.Item = iap,
                                                                  .OnBuy = [=, this] { OnBuy(isEnough); },
                                                                  .Placement = "dublon_offer_window",
                                                                  .Text = text});
  return true;
}

bool DublonOffersManager::CheckMoneyEnough(const std::string& iap, int needMoney) const {
  const store::IAPItem* const product = _products.Get(iap);
  if (!product) {
    engine::LogError("nobody sells " + iap + ", which is to be offered to those short of gold");
    return false;
  }
  const int dublons = DublonsIn(product->Rewards);
  if (dublons == 0) engine::LogError("Ипонский городовой! Как же так, офер на бабло без бабла! " + iap);
  return dublons >= std::max(needMoney, 1);
}

int DublonOffersManager::DublonsIn(const std::vector<store::Valuable>& pack) {
  const auto dublons =
      std::ranges::find_if(pack, [](const store::Valuable& reward) { return reward.Thing.Is("Dublon"); });
  return dublons == pack.end() ? 0 : dublons->Amount;
}

std::string DublonOffersManager::GetOfferUidWithEnoughMoney(int needMoney) const {
  const auto& offers = _settings.DublonOffers(_group);
  const auto found =
      std::ranges::find_if(offers, [&](const std::string& iap) { return CheckMoneyEnough(iap, needMoney); });
  return found == offers.end() ? offers.back() : *found;
}

/// Offers the next pack after a minute or more, if the bought one was enough for what the player wanted.
void DublonOffersManager::OnBuy(bool isMoneyEnough) {
  constexpr double kPause = 60;  // seconds, in which the player can spend the gold
  if (!isMoneyEnough || !MarketProxy::IS_ONE_BUY) return;
  ++_counters.Counter;
  Save();
  engine::Later(kPause, [this] { _queue.Add([this] { Open(0, "after_purchase_offer_dublon"); }); });
}

/// Shows the button for a film that earns gold, if there is such a film now.
void DublonOffersManager::ShowFreeCoins() {
  constexpr double kWhile = 120;  // seconds
  const store::IAPItem* const film = _products.Get(ShowFreeCoinsManager::kFilm);
  const bool isThere = film && !*PlayersAsBuyers::IsBuyer && _shop.GetWait(*film) == 0;
  _showFreeCoins.Fire(isThere ? 1 : 0, 1);
  _hiding.Stop();
  _hiding = engine::Later(kWhile, [this] { _hideFreeCoins.Fire(); });
}

void DublonOffersManager::OnRefresh(int before, int after) {
  if (after > before) _hideFreeCoins.Fire();
}

void DublonOffersManager::Save() {
  _dataService.SetObject(kKey, _counters);
  _dataService.Save(false);
}

}  // namespace game::shop
