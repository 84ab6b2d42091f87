#include "game/hud/SelectorButton.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::hud {

COMPONENT(UISelectorButton)

void UISelectorButton::ShowSelect(bool show) { ui::SceneObjectHelpers::SetActive(_selecter, show); }

void UISelectorButton::Click() {
  UISimpleButton::Click();
  ShowSelect(false);
}

}  // namespace game::hud
