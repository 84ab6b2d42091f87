// The Traveller's Fund: one box, sold once, that holds more with every level.
#pragma once

#include "game/player/PlayerManager.hpp"
#include "game/world/DropContainers.hpp"

namespace game::shop {

class FundedBoxContainer {
 public:
  static constexpr int MAX_PRIZES = 12;
  using Prizes = world::DropContainers::Prizes;

  /// Of the player, as players count them.
  int GetLevel() const;
  /// What it holds for whoever plays, who has one prize more at each level.
  Prizes GetPrizes() const;
  static int GetAmountPrizeForLevel(int level) { return std::min(level, MAX_PRIZES); }
  /// What the next level adds; none when the box is full.
  const items::Item* GetNextItem() const;

 private:
  player::PlayerManager& _players = engine::Bound();
  const world::DropContainers& _dropContainers = engine::Bound();
  const items::Items& _items = engine::Bound();
};

}  // namespace game::shop
