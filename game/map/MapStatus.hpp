// The bar above the map: the energy with which journeys hurry, and where the player is.
#pragma once

#include "game/map/MapPointToString.hpp"
#include "game/player/Characteristics.hpp"
#include "game/shop/RedMarkerShop.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Window.hpp"

namespace game::shop {
class BankButtonsListener;
}

namespace game::map {

class UIMapStatusBar : public ui::AbstractView {
 public:
  void Inject(const shop::RedMarkerForModernShopManager& shopMarks) { _shopMarks = &shopMarks; }

  void SetEnergy(int value, int max);
  void SetTimer(int seconds);  // until the player gets more energy
  void SetLocation(const std::string& name) { _locationText->SetText(name); }
  void Listen(const ui::Action& onLocation, const ui::Action& onBank, const ui::Action& onBankMoney);

 private:
  void OnLateFrame() override { _shopMark->Show(_shopMarks->ScoreMarked()); }

  engine::Ref<engine::Label> _energyTextValue, _timer, _locationText;
  engine::Ref<engine::Slider> _energySlider;
  engine::Ref<ui::UISimpleButton> _locationButton;
  std::vector<engine::Ref<ui::UISimpleButton>> _banks;  // open the shop at its dublons, and the whole shop
  engine::Ref<shop::RedMarkerShop> _shopMark;
  FIELDS(UIMapStatusBar, _energyTextValue, _timer, _locationText, _energySlider, _locationButton, _banks,
         _shopMark)

  const shop::RedMarkerForModernShopManager* _shopMarks = nullptr;
};

class MapStatusPanelManager {
 public:
  void Listen(UIMapStatusBar& view, const ui::Action& onLocation);
  void Unlisten();
  void ShowLocation(const core::MapPoint& point) { _view->SetLocation(_pointToString.ToString(point)); }

 private:
  player::ICharacteristicManager& _characteristics = engine::Bound();
  MapPointToString& _pointToString = engine::Bound();
  shop::BankButtonsListener& _shop = engine::Bound();
  engine::Ref<UIMapStatusBar> _view;
};

}  // namespace game::map
