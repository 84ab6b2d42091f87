#include "game/shop/ThreeItemsInAppManager.hpp"

#include <stdexcept>

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Lessons.hpp"

namespace game::shop {

void ThreeItemsInAppManager::Open(std::string iapUid) {
  const store::IAPItem* const product = _helper.GetIapItem(iapUid);
  if (!product) throw std::invalid_argument("there is no product called " + iapUid);
  _view->Set(_helper.GetLook(*product));
  _iapUid = std::move(iapUid);
  _closeTimer = engine::clock::Real() + _extraSettings.StOfferFakeTimer * 60.;
}

void ThreeItemsInAppManager::Listen() {
  _isOnTop = true;
  _view->Listen([this] { OnBuy(); }, OnBack());
}

void ThreeItemsInAppManager::Unlisten() {
  _isOnTop = false;
  AbstractWindowManager::Unlisten();
}

void ThreeItemsInAppManager::Tick() {
  if (!_isOnTop) return;
  const int left = static_cast<int>(_closeTimer - engine::clock::Real());
  if (left > 0) return _view->SetTime(left);
  Unlisten();  // it leaves once, however long that takes
  Close();
}

void ThreeItemsInAppManager::OnBuy() {
  Close();  // before others open
  _shopManager.Buy({.Product = _iapUid, .Placement = "three_items"});
}

ThreeItemsStarter::ThreeItemsStarter() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &ThreeItemsStarter::OnEvent);
}

/// Sharks come every few minutes, so once is enough.
void ThreeItemsStarter::OnEvent(const std::string& key, int) {
  constexpr const char* kProduct = "mending_set";
  if (key != "dove.bitten" || !core::Lessons::TutorialDone || !_market.IsCanBuy(kProduct)) return;
  if (std::exchange(*_isOffered, true)) return;
  _queue.Add([this] { _windows.Window<ThreeItemsInAppManager, std::string>().Fire(kProduct); });
}

}  // namespace game::shop
