// The things with which a life begins, and those that are left of the life before.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/ScoreItemsForGameOver.hpp"
#include "game/save/StartIngridients.hpp"

namespace game::save {

class LifeItems {
 public:
  /// Fills belt and backpack anew: first with the things that every life begins with, then with `savedItems`.
  void CreateStartItems(const std::vector<core::Ingredient>& savedItems);
  /// The currency that a new life begins with: `balance`, or at least the starting sum in the player's
  /// first life.
  int StartDublons(int balance) const;
  /// Takes away the things that a return of this type costs, and clears some of the statistics of this life.
  void ClearAfterRespawn(RespawnType type);
  std::string WornBackpack() const;  // "" for none

 private:
  const items::Items& _items = engine::Bound();
  items::ContainersFactory& _containers = engine::Bound();
  const StartIngridients& _start = engine::Bound();
  player::ScoreItemsForGameOver& _inventory = engine::Bound();
  core::StatisticsManager& _statistics = engine::Bound();
  core::CreateDropFromPlayer& _createDrop = engine::Bound();
};

}  // namespace game::save
