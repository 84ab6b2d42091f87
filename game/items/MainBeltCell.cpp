#include "game/items/MainBeltCell.hpp"

#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"

namespace game::items {

COMPONENT(UIMainBeltCell)

void UIMainBeltCell::Select() {
  if (IsSelected) return;
  engine::LogInfo("Selected");
  IsSelected = true;
  Show();
}

void UIMainBeltCell::Deselect() {
  if (!IsSelected) return;
  engine::LogInfo("Deselected");
  IsSelected = false;
  Show();
}

void UIMainBeltCell::Show() { _animator->SetBool("Selected", IsSelected); }

}  // namespace game::items
