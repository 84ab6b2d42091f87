// What the player has when a life begins, and what is left of the one before.
#pragma once

#include "game/core/ItemSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/ScoreItemsForGameOver.hpp"
#include "game/save/StartIngridients.hpp"

namespace game::save {

class LifeItems {
 public:
  LifeItems(items::ContainersFactory& containers, const StartIngridients& start,
            player::ScoreItemsForGameOver& inventory, core::StatisticsManager& statistics,
            core::CreateDropFromPlayer& createDrop)
      : _containers(containers),
        _start(start),
        _inventory(inventory),
        _statistics(statistics),
        _createDrop(createDrop) {}

  /// Fills belt and backpack anew, with what was saved for this life behind the things that everybody gets.
  void CreateStartItems(const std::vector<core::Ingredient>& savedItems);
  /// The first game on this device begins with some of the currency.
  int StartDublons(int balance) const;
  /// Takes what the way back costs, and what is only counted within a life.
  void ClearAfterRespawn(RespawnType type);

 private:
  items::ContainersFactory& _containers;
  const StartIngridients& _start;
  player::ScoreItemsForGameOver& _inventory;
  core::StatisticsManager& _statistics;
  core::CreateDropFromPlayer& _createDrop;
};

}  // namespace game::save
