#include "game/shop/TimeOffers.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "game/analytics/AbTestManager.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/quests/LessonWatchers.hpp"

namespace game::shop {
namespace {

constexpr const char *kTimeOffers = "time.offers.save", *kPlane = "Story_offer_plane";

}  // namespace

int TimeOffer::SecondsLeft() const {
  const std::int64_t length = std::int64_t{Duration} * 60;
  const std::int64_t passed = (engine::clock::Local() - ActivateTime) / engine::clock::kTicksPerSecond;
  return static_cast<int>(std::clamp<std::int64_t>(length - passed, 0, length));
}

TimeOffersManager::TimeOffersManager() {
  if (core::SaveSwitches::SandboxEnabled) return;
  Load();
  engine::Bound<core::StatisticsHappened>().Listen(this, &TimeOffersManager::OnEvent);
  engine::Bound<TimeOfferEnd>().Listen(this, &TimeOffersManager::OnBought);
}

void TimeOffersManager::Load() {
  for (TimeOffer& offer : _storage.GetObject(kTimeOffers, ActiveOffers()).Offers) {
    if (!_products.Get(offer.ShopUid)) {
      engine::LogError("an offer is over: there is no product " + offer.ShopUid);
      continue;
    }
    if (offer.IsWindowDue) Announce(offer.ShopUid);
    _offers.push_back(std::move(offer));
  }
}

void TimeOffersManager::Save() {
  _storage.SetObject(kTimeOffers, ActiveOffers{_offers});
  _storage.Save(false);
}

TimeOffer* TimeOffersManager::Find(const std::string& product) {
  const auto found = std::ranges::find(_offers, product, &TimeOffer::ShopUid);
  return found == _offers.end() ? nullptr : &*found;
}

/// The parts of the plane aren't offered once it is repaired.
bool TimeOffersManager::IsRunning(const TimeOffer& offer) const {
  if (offer.ShopUid == kPlane && _gameData.Contain("repair.AirplaneBroken")) return false;
  return offer.SecondsLeft() > 0 && _market.IsCanBuy(offer.ShopUid) &&
         _shop.IsForSale(*_products.Get(offer.ShopUid));
}

auto TimeOffersManager::GetOffers() const -> std::vector<Offer> {
  std::vector<Offer> running;
  for (auto offer = _offers.rbegin(); offer != _offers.rend(); ++offer)
    if (IsRunning(*offer)) running.push_back({offer->ShopUid, offer->SecondsLeft()});
  return running;
}

const TimeOffer* TimeOffersManager::GetNewest() const {
  const auto newest = std::find_if(_offers.rbegin(), _offers.rend(),
                                   [this](const TimeOffer& offer) { return IsRunning(offer); });
  return newest == _offers.rend() ? nullptr : &*newest;
}

/// Starts the offer of this event. An offer that still runs starts anew if it began in this scene, otherwise
/// it keeps its time. A window tells of a new offer whose product was never bought, or each time if the
/// offer's row says `IsShowWindowEveryTime`.
void TimeOffersManager::OnEvent(const std::string& key, int) {
  if (!core::Lessons::TutorialDone) return;
  const auto called = std::ranges::find(_data.Get(), key, &TimeOffer::StartEvent);
  if (called == _data.Get().end()) return;
  TimeOffer* offer = Find(called->ShopUid);
  const bool isNew = !offer;
  if (!isNew && !called->IsShowWindowEveryTime && offer->SecondsLeft() == 0) return;
  if (isNew) {
    offer = &_offers.emplace_back(*called);
    const bool isOnTrial =
        _trials.GetGroupForTest("offer_screens") == core::AbTestGroupName::New_Offer_Screens;
    if (isOnTrial && !offer->AbTestIcon.empty()) offer->Icon = offer->AbTestIcon;
  }
  const bool isKept = !isNew && offer->SecondsLeft() > 0 && !_begun.contains(offer->ShopUid);
  if (!isKept) {
    offer->ActivateTime = engine::clock::Local();
    _begun.insert(offer->ShopUid);
  }
  const bool isNews = isNew && !_bought.Contains(called->ShopUid);
  if ((isNews || called->IsShowWindowEveryTime) && !std::exchange(offer->IsWindowDue, true))
    Announce(offer->ShopUid);
  Save();
}

void TimeOffersManager::Announce(const std::string& product) {
  _queue.Add([=, this] { Present(product); });
}

/// Opens the offer's window, unless the offer has ended meanwhile. Without a store the window waits for the
/// next scene.
void TimeOffersManager::Present(const std::string& product) {
  TimeOffer* const offer = Find(product);
  if (!offer || !_market.IsCanBuy(product)) return;
  offer->IsWindowDue = false;
  Save();
  if (IsRunning(*offer)) _windows.Window<TimeOfferWindowManager, TimeOffer>().Fire(*offer);
}

void TimeOffersManager::OnBought(const std::string& product) {
  if (product == kPlane)
    _storage.SetBool(quests::DiaryAndAirplaneTimeOfferStarter::BUY_PLANE_OFFER_KEY, true);
  if (std::erase_if(_offers, [&](const TimeOffer& offer) { return offer.ShopUid == product; }) > 0) Save();
}

void TimeOffersManager::DeleteAllOffers() {
  _offers.clear();
  Save();
}

void TimeOffersManager::Tick() {
  const auto second = static_cast<std::int64_t>(engine::clock::Real());
  if (std::exchange(_second, second) == second) return;
  bool isChanged = false;
  for (TimeOffer& offer : _offers) isChanged |= core::ClampToNow(offer.ActivateTime);
  isChanged |= std::erase_if(_offers, [](const TimeOffer& offer) {
                 return offer.Type == TimeOfferType::EveryEvent && offer.SecondsLeft() == 0;
               }) > 0;
  if (isChanged) Save();
}

void TimeOfferWindowManager::Open(TimeOffer offer) {
  const store::IAPItem* const product = _helper.GetIapItem(offer.ShopUid);
  if (!product) throw std::invalid_argument("there is no product called " + offer.ShopUid);
  if (product->Type != store::IAPsType::Video) _offers.TimeOfferShow(offer.ShopUid);
  ProductLook look = _helper.GetLook(*product);
  if (!look.Things.empty() && !offer.Icon.empty()) look.Icon = offer.Icon;  // as on the offer's button
  _view->Set(look);
  _view->SetTime(offer.SecondsLeft());
  _offer = std::move(offer);
}

void TimeOfferWindowManager::Listen() {
  _isOnTop = true;
  _view->Listen([this] { Buy(); }, [this] { Leave(); });
}

void TimeOfferWindowManager::Unlisten() {
  _isOnTop = false;
  AbstractWindowManager::Unlisten();
}

void TimeOfferWindowManager::Tick() {
  if (!_isOnTop) return;
  const int left = _offer.SecondsLeft();
  if (left > 0) return _view->SetTime(left);
  Leave();
}

void TimeOfferWindowManager::Leave() {
  _statisticsAdd.Fire("close.window." + _offer.ShopUid, 1);
  if (_offer.ShopUid == "traveler_set") _statisticsAdd.Fire("island.arrived", 1);
  Close();
}

void TimeOfferWindowManager::Buy() {
  Leave();  // before other windows open
  _shop.Buy({.Product = _offer.ShopUid, .Placement = "time_offer_window"});
}

}  // namespace game::shop
