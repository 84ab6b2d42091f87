#include "game/items/MainBeltCell.hpp"

#include "engine/scene/Describe.hpp"

namespace game::items {

COMPONENT(UIMainBeltCell)

void UIMainBeltCell::Select() {
  if (IsSelected) return;
  IsSelected = true;
  Show();
}

void UIMainBeltCell::Deselect() {
  if (!IsSelected) return;
  IsSelected = false;
  Show();
}

void UIMainBeltCell::Show() { _animator->SetBool("Selected", IsSelected); }

}  // namespace game::items
