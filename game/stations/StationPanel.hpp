// What the panels of most stations have in common: a title, the level with its upgrade, and buttons that take
// the products or speed them up.
#pragma once

#include "game/stations/StationDisplays.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::stations {

class UIStationAbstractPanel : public ui::AbstractPanel {
 public:
  void Listen(const std::string& title, const ui::Action& onCollect = nullptr,
              const ui::Action& onSpeedUp = nullptr);
  void ListenUpgradePanel(const ui::Action& onUpgrade, const ui::Action& onSpeedUp) {
    ListenTo(_uiUpgradableDisplay, onUpgrade, onSpeedUp);
  }
  void ShowButtonSpeedUp(bool show) { _speedUp->Owner().SetActive(show); }
  void SetCanTake(bool can) {
    if (_takeAll) _takeAll->SetBlockedWithChangeTransparency(!can);
  }

  UIUpgradableDisplay& UpgradeDisplay() { return *_uiUpgradableDisplay; }
  /// Shows how much faster the station's level makes the recipe, in percent. Hidden at 0.
  void SetBonus(const std::string& name, int percent);

 private:
  // All but the title may be missing.
  engine::Ref<engine::Label> _headerLabel, _bonuses;
  engine::Ref<UIUpgradableDisplay> _uiUpgradableDisplay;
  engine::Ref<ui::UISimpleButton> _speedUp, _takeAll;
  FIELDS(UIStationAbstractPanel, _headerLabel, _bonuses, _uiUpgradableDisplay, _speedUp, _takeAll)
};

}  // namespace game::stations
