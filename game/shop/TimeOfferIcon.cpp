#include "game/shop/TimeOfferIcon.hpp"

#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/ui/Sprites.hpp"

namespace game::shop {

COMPONENT(TimeOfferIconPanel)

void TimeOfferIconPanel::Inject(const TimeOffersManager& offers, BankButtonsListener& shop,
                                analytics::AnalyticsPoldra& analytics) {
  _offers = &offers;
  _shop = &shop;
  _analytics = &analytics;
}

void TimeOfferIconPanel::OnStarted() {
  _button->Listen([this] { OnPress(); });
}

void TimeOfferIconPanel::OnFrame() {
  const auto second = static_cast<std::int64_t>(engine::clock::Real());
  if (std::exchange(_second, second) == second) return;
  const TimeOffer* const newest = _offers->GetNewest();
  _button->Owner().SetActive(newest);
  if (!newest) return;
  const size_t count = _offers->GetOffers().size();
  ui::UISupport::SetSprite(_icon, newest->Icon);
  _time->SetText(core::TimeUtil::GetHMS(newest->SecondsLeft()));
  _redMark->SetActive(count > 1);
  _counter->SetText(std::to_string(count));
}

void TimeOfferIconPanel::OnPress() {
  if (const TimeOffer* const newest = _offers->GetNewest()) _analytics->TimeOfferClick(newest->ShopUid);
  _shop->OpenOffers();
}

}  // namespace game::shop
