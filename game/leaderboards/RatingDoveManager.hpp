// The worth of what the player has added to the first dove. Each construction has the points of its recipe.
#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/items/Items.hpp"

namespace game::leaderboards {

class RatingDoveManager {
 public:
  RatingDoveManager();

  /// Below 0 for a dove that has lost more than was added.
  int GetRatingForBuildings() const;
  int Score() const { return GetRatingForBuildings(); }

 private:
  int RatingOf(const std::string& construction) const;

  const items::Items& _items = engine::Bound();
  const construction::NewBuildProxyHelper& _dove = engine::Bound();
  int _startScore;  // of the dove that everybody begins with
};

}  // namespace game::leaderboards
