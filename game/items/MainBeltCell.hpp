#pragma once

#include "engine/scene/Animator.hpp"
#include "game/items/ItemCell.hpp"

namespace game::items {

/// A cell of the belt in play. It stands out while its item is in the player's hand.
class UIMainBeltCell : public UIItemCell {
 public:
  void Select() override;
  void Deselect() override;

 private:
  void OnEnabled() override { Show(); }
  void Show();

  engine::Ref<engine::Animator> _animator;
  FIELDS_AFTER(UIItemCell, UIMainBeltCell, _animator)
};

}  // namespace game::items
