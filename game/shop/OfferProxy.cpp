#include "game/shop/OfferProxy.hpp"

#include <algorithm>

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/shop/IShopOffers.hpp"

namespace game::shop {

void OfferProxy::OneItemOfferShow(const std::string& uid) {
  Count();
  _analytics.OneItemOfferShow(uid);
}

void OfferProxy::TimeOfferShow(const std::string& uid) {
  Count();
  _analytics.TimeOfferShow(uid);
}

void OfferProxy::ManyItemsOfferShow(const std::string& uid) {
  Count();
  _analytics.ManyItemsOfferShow(uid);
}

ManyItemsOfferBuySaver::ManyItemsOfferBuySaver() {
  engine::Bound<TimeOfferEnd>().Listen(this, &ManyItemsOfferBuySaver::Add);  // also purchases approved late
}

void ManyItemsOfferBuySaver::Add(const std::string& iap) {
  if (Contains(iap)) return;
  _lastBuy.Value.push_back(iap);
  Save();
}

void ManyItemsOfferBuySaver::Remove(const std::string& iap) {
  std::erase(_lastBuy.Value, iap);
  Save();
}

bool ManyItemsOfferBuySaver::Contains(const std::string& iap) const {
  return std::ranges::count(_lastBuy.Value, iap) > 0;
}

std::string ManyItemsOfferBuySaver::Next(const std::vector<std::string>& queue) {
  for (const std::string& iap : queue)
    if (!Contains(iap)) return iap;
  for (const std::string& iap : queue) Remove(iap);
  return queue.empty() ? "" : queue.front();
}

void ManyItemsOfferBuySaver::Save() {
  _dataService.SetObject(kKey, _lastBuy);
  _dataService.Save(false);
}

}  // namespace game::shop
