// A button on the play screen and the map for offers that end. It shows the newest one, the time left for it
// and the number of all, and opens them in the shop.
#pragma once

#include "game/hud/HudPanelManager.hpp"
#include "game/shop/BankButtonsListener.hpp"
#include "game/shop/TimeOffers.hpp"

namespace game::shop {

class TimeOfferIconPanel : public ui::AbstractPanel {
 public:
  void Inject(const TimeOffersManager& offers, BankButtonsListener& shop,
              analytics::AnalyticsPoldra& analytics);

 private:
  void OnStarted() override;
  void OnFrame() override;
  void OnPress();

  const TimeOffersManager* _offers = nullptr;
  BankButtonsListener* _shop = nullptr;
  analytics::AnalyticsPoldra* _analytics = nullptr;
  std::int64_t _second = -1;  // of the last update

  engine::Ref<ui::UISimpleButton> _button;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Label> _time, _counter;
  engine::Ref<engine::Object> _redMark;
  FIELDS(TimeOfferIconPanel, _button, _icon, _time, _counter, _redMark)
};

class TimeOfferIconPanelManager : public ui::AbstractPanelManager<TimeOfferIconPanel, hud::IHud> {
 public:
  std::string Uid() const override { return "TimeOfferIconPanel"; }
};

}  // namespace game::shop
