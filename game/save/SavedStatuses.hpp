// Health, hunger and thirst between the save and the game scene.
#pragma once

#include "game/player/HealthRegenerationSettings.hpp"
#include "game/player/PlayerStatus.hpp"
#include "game/progression/ExpData.hpp"

namespace game::save {

class SavedStatuses {
 public:
  SavedStatuses(player::PlayerStatus& statuses, const player::StatusesSettings& settings,
                const player::HealthRegenerationSettings& regeneration, const progression::ExpData& levels)
      : _statuses(statuses), _settings(settings), _regeneration(regeneration), _levels(levels) {}

  void Begin(int level);  // everything full
  void Respawn(int level, RespawnType type);
  void Load(const PlayerJson& player);
  void Save(PlayerJson& player) const;

 private:
  player::PlayerStatus& _statuses;
  const player::StatusesSettings& _settings;
  const player::HealthRegenerationSettings& _regeneration;
  const progression::ExpData& _levels;
};

}  // namespace game::save
