#include "game/shop/StartOfferWindow.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/shop/LootboxManager.hpp"
#include "game/windows/BankManager.hpp"

namespace game::shop {
namespace {

constexpr const char *kPlacement = "start_offer_window", *kFilms = "start.offers.films";

}  // namespace

COMPONENT(StartOfferWindowView)

/// A single product's name is the window's title.
void StartOfferWindowView::Set(std::vector<ProductLook> products) {
  const bool isOne = products.size() == 1;
  _header->SetText(isOne ? std::exchange(products.front().Name, "")
                         : _localization->Get("StartOffer.Header"));
  _loadingBlock->SetActive(products.empty());
  _mainBlock->SetActive(!products.empty());
  _panel->SetSize({products.size() > 2 ? 820 : 560, _panel->GetSize().y});
  for (size_t place = 0; place < _blocks.size(); ++place) {
    _blocks[place]->Owner().SetActive(place < products.size());
    if (place < products.size()) _blocks[place]->Set(products[place]);
  }
}

void StartOfferWindowView::SetTime(int secondsLeft) { _time->SetText(core::TimeUtil::GetHMS(secondsLeft)); }

void StartOfferWindowView::Listen(const std::function<void(int)>& onPress,
                                  const std::function<void(int)>& onInfo, const ui::Action& onClose) {
  for (int place = 0; place < std::ssize(_blocks); ++place) {
    ListenTo(_blocks[place]->BuyButton(), [=] { onPress(place); });
    ListenTo(_blocks[place]->InfoButton(), [=] { onInfo(place); });
  }
  ListenToClose(onClose);
}

StartOfferWindowManager::StartOfferWindowManager() {
  engine::Bound<TimeOfferEnd>().Listen(this, &StartOfferWindowManager::OnGot);
}

void StartOfferWindowManager::Open(StartOfferValue value) {
  std::vector<const store::IAPItem*> products;
  for (const std::string& uid : value.Products) {
    products.push_back(_helper.GetIapItem(uid));
    if (!products.back()) throw std::invalid_argument("there is no product called " + uid);
  }
  _products = std::move(products);
  _onClosed = std::move(value.OnClosed);
  _bought.clear();
  _closeTimer = engine::clock::Real() + _extraSettings.StOfferFakeTimer * 60.;
  for (const std::string& uid : value.Products) _analytics.StartOfferShow(uid);
}

void StartOfferWindowManager::Listen() {
  _isOnTop = true;
  _view->Listen([this](int place) { OnPress(*_products[place]); },
                [this](int place) { OnInfo(*_products[place]); }, OnBack());
  Refresh();
}

void StartOfferWindowManager::Unlisten() {
  _isOnTop = false;
  AbstractWindowManager::Unlisten();
}

void StartOfferWindowManager::Hide(ui::Action onComplete) {
  AbstractWindowManager::Hide(std::move(onComplete));
  ui::Do(std::exchange(_onClosed, nullptr));
}

void StartOfferWindowManager::Tick() {
  if (!_isOnTop) return;
  if (_waitPrices) return Refresh();
  const int left = static_cast<int>(_closeTimer - engine::clock::Real());
  if (left > 0) return _view->SetTime(left);
  Close();
}

void StartOfferWindowManager::Refresh() {
  std::vector<ProductLook> looks;
  for (const store::IAPItem* const product : _products) looks.push_back(LookOf(*product));
  const bool waited = std::exchange(
      _waitPrices, std::ranges::find(looks, MarketProxy::kUnknown, &ProductLook::Price) != looks.end());
  if (!_waitPrices) return _view->Set(std::move(looks));
  if (!waited) _view->Set({});
}

ProductLook StartOfferWindowManager::LookOf(const store::IAPItem& product) const {
  ProductLook look = _helper.GetLook(product);
  const std::string& reward = product.Rewards.at(0).Thing.Uid;
  if (_boxes.GetLootBox(reward)) {
    look.Box = reward;
    if (const store::IAPItem* const box = _helper.GetIapItem(reward + ".1"))
      look.Things = _helper.GetThings(*box);
  }
  if (_bought.contains(&product)) {
    look.Text = _localization.Get("StartOffer.Bought");
    look.Price = _mail.CountMessages() > 0 ? _localization.Get("Buttons.ToMail") : "";
    look.OldPrice.clear();
    look.Discount = 0;
    look.Film = false;
  } else if (IsForFilms(product)) {
    look.Price =
        _localization.GetText("WatchVideo.Count", Films(), _extraSettings.StOfferQuntityVideoForPrize);
  }
  return look;
}

void StartOfferWindowManager::OnPress(const store::IAPItem& product) {
  if (_bought.contains(&product)) {
    Close();
    return _windows.Window<windows::BankManager, std::string>().Fire("Mail");
  }
  IsForFilms(product) ? Watch(product) : Buy(product);
}

void StartOfferWindowManager::OnInfo(const store::IAPItem& product) {
  _windows.Window<InfoWindowManager, std::string>().Fire(product.Rewards.at(0).Thing.Uid);
}

/// The films count for whichever free pack the player takes, also on another day.
int StartOfferWindowManager::Films() const { return _storage.GetInt(kFilms); }

void StartOfferWindowManager::Watch(const store::IAPItem& product) {
  _films.ShowVideo("start_offer", [this, &product](store::AdvertiseShow::Result result) {
    if (result != store::AdvertiseShow::Result::Success) return;
    const bool isEnough = Films() + 1 >= _extraSettings.StOfferQuntityVideoForPrize;
    _storage.SetInt(kFilms, isEnough ? 0 : Films() + 1);
    _storage.Save(false);
    isEnough ? Buy(product) : Refresh();
  });
}

void StartOfferWindowManager::Buy(const store::IAPItem& product) {
  _shop.Buy({.Product = product.Uid, .Placement = kPlacement});
}

/// Shows the product as bought. If a free pack was all that the window offered, the window closes.
void StartOfferWindowManager::OnGot(const std::string& uid) {
  const auto product = std::ranges::find(_products, uid, &store::IAPItem::Uid);
  if (product == _products.end()) return;
  _bought.insert(*product);
  if (IsForFilms(**product) && _products.size() == 1)
    Close();
  else if (_isOnTop)
    Refresh();
}

}  // namespace game::shop
