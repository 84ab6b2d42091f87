// What the player has when a life begins, and what is left of the one before.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/ScoreItemsForGameOver.hpp"
#include "game/save/StartIngridients.hpp"

namespace game::save {

class LifeItems {
 public:
  /// Fills belt and backpack anew, with what was saved for this life behind the things that everybody gets.
  void CreateStartItems(const std::vector<core::Ingredient>& savedItems);
  /// The first game on this device begins with some of the currency.
  int StartDublons(int balance) const;
  /// Takes what the way back costs, and what is only counted within a life.
  void ClearAfterRespawn(RespawnType type);
  std::string WornBackpack() const;  // "" for none

 private:
  items::ContainersFactory& _containers = engine::Bound();
  const StartIngridients& _start = engine::Bound();
  player::ScoreItemsForGameOver& _inventory = engine::Bound();
  core::StatisticsManager& _statistics = engine::Bound();
  core::CreateDropFromPlayer& _createDrop = engine::Bound();
};

}  // namespace game::save
