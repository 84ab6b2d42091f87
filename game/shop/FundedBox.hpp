// The Traveller's Fund: one box, sold once, that holds more with every level.
#pragma once

#include "game/player/PlayerManager.hpp"
#include "game/world/DropContainers.hpp"

namespace game::shop {

class FundedBoxContainer {
 public:
  static constexpr int MAX_PRIZES = 12;

  /// What it holds for whoever plays, who has one prize more at each level.
  world::DropContainers::Prizes GetPrizes() const {
    const save::PlayerJson* const player = _players.GetPlayerJson();
    const int level = player ? player->Level + 1 : 1;
    world::DropContainers::Prizes prizes = _dropContainers.GetAllPrizes("FundedBox");
    prizes.resize(std::min<size_t>(prizes.size(), std::min(level, MAX_PRIZES)));
    return prizes;
  }

 private:
  player::PlayerManager& _players = engine::Bound();
  const world::DropContainers& _dropContainers = engine::Bound();
};

}  // namespace game::shop
