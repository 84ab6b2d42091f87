// The tools that the player carries. Work wears them.
#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/ArmsDrawer.hpp"

namespace game::player {

class CarriedTools {
 public:
  /// The first one in the belt, else the first in the backpack; none without one.
  items::Cell* Find(items::ThingUse use) const;
  items::Cell* Find(const std::string& uid) const;
  items::Cell* FindInBelt(const std::string& uid) const;

  /// Wears the tool by so many strokes. The player is told when it breaks.
  void Wear(items::Cell* tool, int strokes = 1);

 private:
  template <class Thing>
  items::Cell* FindAnywhere(const Thing& thing) const;

  items::StackContainer& _belt = engine::Bound("Belt");
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  ArmsDrawer& _arms = engine::Bound();
};

}  // namespace game::player
