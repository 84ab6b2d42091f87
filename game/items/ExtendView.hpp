#pragma once

#include "game/items/DragDisplay.hpp"

namespace game::items {

/// Cells that the player opens one by one, with the button for the next one, and covers for the rows that are
/// still closed.
class ExtendView : public engine::Component {
 public:
  void ShowExtendButton(bool show, int position);
  void Show(const IStorage* currentBackpack, bool isExtend);

  engine::Ref<ui::UISimpleButton> ExtendButton;
  engine::Ref<UIDragContainerDisplay> ExtendContainer;

 private:
  std::vector<engine::Ref<engine::Object>> _blockedLine;  // covers: one for these cells, two for the backpack
  FIELDS(ExtendView, _blockedLine, ExtendButton, ExtendContainer)
};

}  // namespace game::items
