// What a new life begins with, and how long lost things can be fetched.
#pragma once

#include "engine/base/Clock.hpp"
#include "engine/scene/Asset.hpp"
#include "game/items/Items.hpp"

namespace game::save {

struct StartIngridients {
  std::vector<core::Ingredient> Belt, Backpack;
  int StartDublons = 0, StartBlackWater = 0;
  std::int64_t SecondsForBrokeCorpse = 0;  // how long things lost by dying can be fetched
  FIELDS(StartIngridients, Belt, Backpack, StartDublons, StartBlackWater, SecondsForBrokeCorpse)

  engine::clock::Ticks TicksForBrokeCorpse() const {
    return SecondsForBrokeCorpse * engine::clock::kTicksPerSecond;
  }
};

}  // namespace game::save
