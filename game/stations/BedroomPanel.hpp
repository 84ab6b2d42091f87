// The panel of a bed, in which the player sleeps until the morning.
#pragma once

#include "game/hud/ScreenEffects.hpp"
#include "game/shop/GiveMoneyManager.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/Panels.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/world/WorldTimeManager.hpp"

namespace game::stations {

class BedroomPanel : public ui::AbstractPanel {
 public:
  void Show(const std::string& name, const std::string& description, const std::string& icon);
  void Listen(const ui::Action& onSleep) { ListenTo(_sleepButton, onSleep); }
  void SetButtonEnabled(bool enabled) { _sleepButton->SetBlockedWithChangeTransparency(!enabled); }

 private:
  engine::Ref<engine::Label> _nameLabel, _descLabel;
  engine::Ref<engine::Image> _iconImage;
  engine::Ref<ui::UISimpleButton> _sleepButton;
  FIELDS(BedroomPanel, _nameLabel, _descLabel, _iconImage, _sleepButton)
};

class BedroomManager : public ui::AbstractPanelManager<BedroomPanel, ui::IBackpack> {
 public:
  std::string Uid() const override { return "Bedroom"; }
  void Attach(engine::Object* parent) override;
  void Listen() override;

 private:
  void OnSleep();

  StationManager& _stationManager = engine::Bound();
  const items::Items& _items = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  world::WorldTimeManager& _worldTime = engine::Bound();
  player::ICharacteristicManager& _characteristics = engine::Bound();
  engine::Ref<hud::Shading> _shading = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  shop::GiveMoneyManager& _giveMoney = engine::Bound();
  std::string _bed;  // the bed's type
};

}  // namespace game::stations
