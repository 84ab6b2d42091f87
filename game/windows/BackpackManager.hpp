// The inventory window: the player's things, and beside them the panel whose name it is opened with.
#pragma once

#include "game/windows/UnbuiltPopup.hpp"

namespace game::windows {

/// Such a panel; its `Uid` is the name.
struct IBackpack : ui::IPanel {};

class BackpackManager : public UnbuiltPopup<std::string> {
 public:
  using UnbuiltPopup::UnbuiltPopup;
};

}  // namespace game::windows
