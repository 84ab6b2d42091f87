// Effects on the play screen: one icon for each characteristic, and a tint of the whole picture.
#pragma once

#include "engine/base/Log.hpp"
#include "game/player/EffectsData.hpp"

namespace game::player {

class EffectViewManager {
 public:
  void Create(const EffectData&) { engine::NotBuilt("effects on the play screen"); }
  void Remove(const std::string&) {}  // by the effect's name
};

}  // namespace game::player
