// A button with a mark that flashes until it is pressed.
#pragma once

#include "game/ui/Buttons.hpp"

namespace game::hud {

class UISelectorButton : public ui::UISimpleButton {
 public:
  void ShowSelect(bool show);
  void Click() override;

 private:
  engine::Ref<engine::Object> _selecter;
  FIELDS(UISelectorButton, _selecter)
};

}  // namespace game::hud
