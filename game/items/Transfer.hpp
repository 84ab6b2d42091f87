#pragma once

#include "game/items/Storage.hpp"

namespace game::items {

/// Moves what fits from one storage to another: onto stacks of the same first, the rest into free cells.
/// Returns whether nothing stayed behind. The caller tells the listeners.
bool Transfer(IStorage& from, IStorage& to);

}  // namespace game::items
