// Carries health, hunger and thirst from the save into the game scene, and back.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/player/HealthRegenerationSettings.hpp"
#include "game/player/PlayerStatus.hpp"
#include "game/progression/ExpData.hpp"

namespace game::save {

class SavedStatuses {
 public:
  void Begin(int level);  // as in a new life
  void Respawn(int level, RespawnType type);
  void Load(const PlayerJson& player);
  void Save(PlayerJson& player) const;

 private:
  player::PlayerStatus& _statuses = engine::Bound();
  const player::StatusesSettings& _settings = engine::Bound();
  const player::HealthRegenerationSettings& _regeneration = engine::Bound();
  const progression::ExpData& _levels = engine::Bound();
};

}  // namespace game::save
