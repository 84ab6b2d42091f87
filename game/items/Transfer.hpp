#pragma once

#include "game/items/Storage.hpp"

namespace game::items {

/// Moves what fits from one storage to another: first onto stacks of the same item, the rest into free cells.
/// Returns whether nothing stayed behind. The caller tells the listeners.
bool Transfer(IStorage& from, IStorage& to);

}  // namespace game::items
