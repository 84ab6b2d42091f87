#include "game/shop/StartOffersManager.hpp"

#include <algorithm>

#include "game/core/SaveSwitches.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/shop/PlayersAsBuyers.hpp"
#include "game/shop/StartOfferWindow.hpp"

namespace game::shop {
namespace {

constexpr const char *kStartOffers = "start.offers.saved", *kBought = "buy.start.offers.saved";
constexpr int kNeverFilms = -2'000'000'000;  // a count of windows too low for free packs

bool IsSingle(const store::IAPItem& offer) { return offer.Rewards.size() == 1; }

/// Takes the next pack, or the next two if each is a single thing.
std::vector<std::string> TakeNext(const std::vector<const store::IAPItem*>& offers, int& next) {
  if (offers.empty()) return {};
  const int count = static_cast<int>(offers.size());
  int place = next >= 0 && next < count ? next : 0;
  std::vector<std::string> taken{offers[place]->Uid};
  const int after = (place + 1) % count;
  if (after != place && IsSingle(*offers[place]) && IsSingle(*offers[after])) {
    place = after;
    taken.push_back(offers[place]->Uid);
  }
  next = place + 1;
  return taken;
}

}  // namespace

StartOffersManager::StartOffersManager() {
  _value = _storage.GetObject(kStartOffers, SaveValue());
  _bought = _storage.GetObject(kBought, BuyListSaveValue()).List;
  engine::Bound<TimeOfferEnd>().Listen(this, &StartOffersManager::OnBought);
}

void StartOffersManager::Initialize() {
  if (core::SaveSwitches::SandboxEnabled) return;
  if (!_eventQuests.IsAlreadyStart(_extraSettings.QuestForStartOffers)) return;
  for (const store::IAPItem& item : _products.GetAll()) {
    if (item.Type != store::IAPsType::StartOffer || !_shop.IsForSale(item)) continue;
    if (item._price == 0)
      _myVideos.push_back(&item);
    else if (std::ranges::find(_bought, item.Uid) == _bought.end())
      _myIaps.push_back(&item);
  }
  Request();
}

void StartOffersManager::Request() {
  if (_windowsCounter >= _extraSettings.StOfferMaxShowWindowsInSequence ||
      _place->Value() != core::PositionType::Anchor)
    FirstStart = false;
  if (!FirstStart || _films.NoInternet()) return;
  // Only the first window goes ahead of gifts and other offers, and only if the queue has no pause.
  const bool isFirst = _windowsCounter + _videoWindowsCounter == 0 && !_queue.IsOnCooldown();
  SetPriority(isFirst);
  _queue.Add([this] { Open(); }, isFirst ? OfferQueue::Row::StartOffer : OfferQueue::Row::NoShowNow);
}

void StartOffersManager::Open() {
  const std::vector<std::string> products =
      _place->Value() == core::PositionType::Anchor ? Choose() : std::vector<std::string>();
  if (products.empty()) return SetPriority(false);
  Save();
  _windows.Window<StartOfferWindowManager, StartOfferValue>().Fire(
      {.Products = products, .OnClosed = [this] { OnClosed(); }});
}

std::vector<std::string> StartOffersManager::Choose() {
  if (_value.CountShowedWindows >= _extraSettings.StOfferAfterWindowShowVideoOffers &&
      _videoWindowsCounter < _extraSettings.StOfferMaxVideoWindowsInSequence && !*PlayersAsBuyers::IsBuyer) {
    ++_videoWindowsCounter;
    return TakeNext(_myVideos, _value.PointerOnNextVideoOffer);
  }
  if (!_market.IsMarketInitialized()) return {};  // only free packs can do without the store
  int next = _value.PointerOnNextOffer;
  std::vector<std::string> products = TakeNext(_myIaps, next);
  if (products.empty() || _alreadyShow.contains(products.front())) return {};  // all were shown
  std::erase_if(products, [this](const std::string& uid) { return !_alreadyShow.insert(uid).second; });
  _value.PointerOnNextOffer = next;
  ++_value.CountShowedWindows;
  ++_windowsCounter;
  return products;
}

void StartOffersManager::OnClosed() {
  SetPriority(false);
  Request();
}

/// A pack for money is offered until it is bought. Its buyer no longer gets free packs.
void StartOffersManager::OnBought(const std::string& product) {
  const store::IAPItem* const item = _products.Get(product);
  if (!item || item->Type != store::IAPsType::StartOffer || item->_price == 0) return;
  if (std::ranges::find(_bought, product) == _bought.end()) _bought.push_back(product);
  _value.CountShowedWindows = kNeverFilms;
  Save();
}

/// While `on`, gifts and other offers wait.
void StartOffersManager::SetPriority(bool on) {
  using ui::PriorityWindow;
  if (std::exchange(_hasPriority, on) == on) return;
  PriorityWindow::Current =
      on ? PriorityWindow::WindowNames::StartOffer : PriorityWindow::WindowNames::NoShowNow;
}

void StartOffersManager::Save() {
  _storage.SetObject(kStartOffers, _value);
  _storage.SetObject(kBought, BuyListSaveValue{_bought});
  _storage.Save(false);
}

}  // namespace game::shop
