// The player's tools, which wear out with use.
#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/ArmsDrawer.hpp"

namespace game::player {

class CarriedTools {
 public:
  /// The first such tool in the belt, else in the backpack; none when the player carries none.
  items::Cell* Find(items::ThingUse use) const;
  items::Cell* Find(const std::string& uid) const;
  items::Cell* FindInBelt(const std::string& uid) const;

  /// Takes `strokes` from the tool's durability, and tells the player when it breaks.
  void ReduceDurability(items::Cell* tool, int strokes = 1);

 private:
  template <class Thing>
  items::Cell* FindAnywhere(const Thing& thing) const;

  items::StackContainer& _belt = engine::Bound("Belt");
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  ArmsDrawer& _arms = engine::Bound();
};

}  // namespace game::player
