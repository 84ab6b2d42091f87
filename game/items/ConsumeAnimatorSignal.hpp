#pragma once

#include "engine/container/Signal.hpp"
#include "game/player/EffectsData.hpp"

namespace game::items {

struct ConsumeAnimatorValue {
  std::string StorageUid;
  int Index = 0;
  std::vector<player::WindowView> Effects;
};
/// An item was eaten or drunk out of a cell, which tells what that did.
struct ConsumeAnimatorSignal : engine::Signal<ConsumeAnimatorValue> {};

}  // namespace game::items
