// On the play screen and on the map: the newest offer that runs, until when, and how many there are. It leads
// to all of them.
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
  std::int64_t _second = -1;  // that it shows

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
