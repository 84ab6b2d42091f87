#include "game/shop/SpecialOffers.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/startup/Geo.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/Sprites.hpp"

namespace game::shop {
namespace {

using enum core::TypeSpecialOfferCondition;

constexpr const char* kSpecialOffers = "save.day.special.offer";

int Today() { return engine::clock::DayOfYear(engine::clock::Local()); }

/// The level from which players who have never paid get their offer.
int FirstLevel() {
  switch (*startup::Geo::Tier) {
    case core::TierType::Tier1:
      return 12;
    case core::TierType::Tier2:
      return 9;
    case core::TierType::Tier3:
      return 7;
  }
  return 12;
}

}  // namespace

COMPONENT(SpecialOfferIconPanel)

void SpecialOfferIconPanel::SetOffer(const std::string& icon, const ui::Action& onClick) {
  _button->Owner().SetActive(static_cast<bool>(onClick));
  _button->Listen(onClick);
  if (onClick) ui::UISupport::SetSprite(_icon, icon);
}

void SpecialOfferIconPanel::SetNewYear(const ui::Action& onClick) {
  _newYearButton->Owner().SetActive(static_cast<bool>(onClick));
  _newYearButton->Listen(onClick);
}

SpecialOffersStarter::SpecialOffersStarter() {
  engine::Bound<core::LevelUpSignal>().Listen(this, &SpecialOffersStarter::OnLevelUp);
  engine::Bound<TimeOfferEnd>().Listen(this, &SpecialOffersStarter::OnBought);
}

void SpecialOffersStarter::Initialize() {
  if (core::SaveSwitches::SandboxEnabled) return;
  if (!core::Lessons::TutorialDone) _offered = Offer();  // a new life has begun
  ShowButton();
}

/// Also called at each start, with the level that the player has.
void SpecialOffersStarter::OnLevelUp(int level) {
  constexpr double kOpening = 10;  // seconds, in which the store gets ready after a start
  _level = level;
  if (std::exchange(_isWaiting, true)) return;
  engine::Later(kOpening, [this] {
    if (core::Lessons::TutorialDone && !core::SaveSwitches::SandboxEnabled) Choose();
  });
  _queue.Add([this] {
    _isWaiting = false;
    if (Choose()) Open();
  });
}

bool SpecialOffersStarter::Choose() {
  const auto due = Due();
  if (!due) return false;
  const auto offer = std::ranges::find(_extraSettings.SpecialOfferSettings, *due, &Offer::Type);
  if (offer == _extraSettings.SpecialOfferSettings.end() || !_products.Get(offer->IapUid)) {
    engine::LogError("there is no special offer for " + std::string(engine::NameOf(*due)));
    return false;
  }
  if (!_market.IsCanBuy(offer->IapUid)) return false;
  _offered = *offer;
  ShowButton();
  return true;
}

/// An offer that the player opens by the button counts as shown, too.
void SpecialOffersStarter::Open() {
  if (Due() == _offered->Type) Remember(_offered->Type);
  _windows.Window<SpecialOfferManager, Offer>().Fire(*_offered);
}

void SpecialOffersStarter::ShowButton() {
  const store::IAPItem* const product = _products.Get(_offered->IapUid);
  _icon.ListenButton(product ? product->Icon_id : "", product ? ui::Action([this] { Open(); }) : nullptr);
}

/// Which offer the player should get now. Payers get theirs on a later day of the year and at a higher level
/// than the last one.
std::optional<core::TypeSpecialOfferCondition> SpecialOffersStarter::Due() const {
  if (!MarketProxy::IS_ONE_BUY)
    return !_storage.Has(kSpecialOffers) && _level >= FirstLevel() ? std::optional(NoPaid) : std::nullopt;
  const auto last = _storage.GetObject(kSpecialOffers, SaveValue());
  const bool isTime = Today() > last.LastDayShow && _level > last.LastPlayerLevel;
  if (!isTime || last.IsShowSecond) return std::nullopt;
  if (!last.IsShownFirst) return _level >= 12 ? std::optional(Paid1) : std::nullopt;
  return _level >= 13 ? std::optional(Paid2) : std::nullopt;
}

void SpecialOffersStarter::Remember(core::TypeSpecialOfferCondition shown) {
  _storage.SetObject(kSpecialOffers, SaveValue{.LastDayShow = Today(),
                                               .IsShownFirst = shown != NoPaid,
                                               .IsShowSecond = shown == Paid2,
                                               .LastPlayerLevel = _level});
  _storage.Save(false);
}

void SpecialOffersStarter::OnBought(const std::string& product) {
  if (product != _offered->IapUid) return;
  _offered = Offer();
  ShowButton();
}

void SpecialOfferManager::Open(SpecialOffersStarter::Offer offer) {
  const store::IAPItem* const product = _helper.GetIapItem(offer.IapUid);
  if (!product) throw std::invalid_argument("there is no product called " + offer.IapUid);
  _view->Set(_helper.GetLook(*product));
  _iapUid = offer.IapUid;
  _analytics.OtherOffersShow(
      offer.Type == NoPaid ? "special_offer" : "special_offer." + std::string(engine::NameOf(offer.Type)));
}

void SpecialOfferManager::Listen() {
  _view->Listen([this] { Buy(); }, [this] { Ask(); });
}

void SpecialOfferManager::Buy() {
  Close();  // before other windows open
  _analytics.ClickOnPurchseInSpecialOffer();
  _shop.Buy({.Product = _iapUid, .Placement = "special_offer"});
}

/// Before the offer closes for the first time, a question tells that it stays behind the button.
void SpecialOfferManager::Ask() {
  const ui::Action leave = [this] {
    _analytics.CloseSpecialOffer();
    Close();
  };
  if (std::exchange(_asked, _iapUid) == _iapUid) return leave();
  _windows.Window<ui::YesNoPopupManager, ui::YesNoData>().Fire({.Uid = "SpOff", .OnYes = leave});
}

}  // namespace game::shop
