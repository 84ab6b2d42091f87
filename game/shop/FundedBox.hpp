// The Traveller's Fund: a box that is sold once. It holds one more prize at each level, but 12 at most.
#pragma once

#include "game/player/PlayerManager.hpp"
#include "game/world/DropContainers.hpp"

namespace game::shop {

class FundedBoxContainer {
 public:
  static constexpr int MAX_PRIZES = 12;
  using Prizes = world::DropContainers::Prizes;

  /// The player's level, counted from 1.
  int GetLevel() const;
  /// The prizes that the box has at the player's level: one more at each level, up to `MAX_PRIZES`.
  Prizes GetPrizes() const;
  static int GetAmountPrizeForLevel(int level) { return std::min(level, MAX_PRIZES); }
  /// The prize that the next level adds; null when the box is full.
  const items::Item* GetNextItem() const;

 private:
  player::PlayerManager& _players = engine::Bound();
  const world::DropContainers& _dropContainers = engine::Bound();
  const items::Items& _items = engine::Bound();
};

}  // namespace game::shop
