#include "game/shop/ThreeItemsInAppManager.hpp"

#include <stdexcept>

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Lessons.hpp"

namespace game::shop {

ThreeItemsInAppManager::ThreeItemsInAppManager() {
  engine::Bound<TimeOfferEnd>().Listen(this, &ThreeItemsInAppManager::OnGot);
}

void ThreeItemsInAppManager::Open(std::string iapUid) {
  const store::IAPItem* const product = _helper.GetIapItem(iapUid);
  if (!product) throw std::invalid_argument("there is no product called " + iapUid);
  _view->Set(_helper.GetLook(*product));
  _iapUid = std::move(iapUid);
  _closeTimer = engine::clock::Real() + _extraSettings.StOfferFakeTimer * 60.;
}

void ThreeItemsInAppManager::Listen() {
  _isOnTop = true;
  const auto buy = [this] { _shopManager.Buy({.Product = _iapUid, .Placement = "three_items"}); };
  _view->Listen(buy, OnBack());
}

void ThreeItemsInAppManager::Unlisten() {
  _isOnTop = false;
  AbstractWindowManager::Unlisten();
}

void ThreeItemsInAppManager::Tick() {
  if (!_isOnTop) return;
  const int left = static_cast<int>(_closeTimer - engine::clock::Real());
  if (left > 0) return _view->SetTime(left);
  Close();
}

void ThreeItemsInAppManager::OnGot(const std::string& product) {
  if (product == _iapUid) Close();
}

ThreeItemsStarter::ThreeItemsStarter() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &ThreeItemsStarter::OnEvent);
}

/// Offers the set only once after each start of the game, since sharks come every few minutes.
void ThreeItemsStarter::OnEvent(const std::string& key, int) {
  if (key != "dove.bitten" || !core::Lessons::TutorialDone || *_isOffered || !_market.IsCanBuy(kProduct))
    return;
  if (!std::exchange(_isWaiting, true)) _queue.Add([this] { Present(); });
}

void ThreeItemsStarter::Present() {
  _isWaiting = false;
  if (!_market.IsCanBuy(kProduct)) return;
  _isOffered = true;
  _windows.Window<ThreeItemsInAppManager, std::string>().Fire(kProduct);
}

}  // namespace game::shop
