#pragma once

#include "engine/container/Signal.hpp"
#include "game/player/EffectsData.hpp"

namespace game::items {

struct ConsumeAnimatorValue {
  std::string StorageUid;
  int Index = 0;
  std::vector<player::WindowView> Effects;
};
/// Fired when an item was consumed out of a cell, so that the cell shows the effects.
struct ConsumeAnimatorSignal : engine::Signal<ConsumeAnimatorValue> {};

}  // namespace game::items
