#pragma once

#include "game/ui/Window.hpp"

namespace game::items {

/// What the repair of a worn item costs, beside the inventory.
class RepairPanelView : public ui::AbstractPanel {};

}  // namespace game::items
