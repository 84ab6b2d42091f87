// What the panels of all stations have in common: a title, the level with its upgrade, and buttons that take
// everything or hurry it up. A panel shows what its logic gives it.
#pragma once

#include "game/stations/StationDisplays.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::stations {

class UIStationAbstractPanel : public ui::AbstractPanel {
 public:
  void Listen(const std::string& title, const ui::Action& onCollect = nullptr,
              const ui::Action& onSpeedUp = nullptr);
  void ListenUpgradePanel(const ui::Action& onUpgrade, const ui::Action& onSpeedUp) {
    Hear(_uiUpgradableDisplay, onUpgrade, onSpeedUp);
  }
  void ShowButtonSpeedUp(bool show) { _speedUp->Owner().SetActive(show); }
  void SetCanTake(bool can) {
    if (_takeAll) _takeAll->SetBlockedWithChangeTransparency(!can);
  }

  UIUpgradableDisplay& UpgradeDisplay() { return *_uiUpgradableDisplay; }
  /// How much faster the level makes what is shown, in percent; none when it doesn't.
  void SetBonus(const std::string& name, int percent);

 private:
  // All but the title may be missing.
  engine::Ref<engine::Label> _headerLabel, _bonuses;
  engine::Ref<UIUpgradableDisplay> _uiUpgradableDisplay;
  engine::Ref<ui::UISimpleButton> _speedUp, _takeAll;
  FIELDS(UIStationAbstractPanel, _headerLabel, _bonuses, _uiUpgradableDisplay, _speedUp, _takeAll)
};

}  // namespace game::stations
