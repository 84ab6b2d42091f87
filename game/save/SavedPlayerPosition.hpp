// Saves where the player stands on the home dove, and puts him back there. By then a wall may stand there, or
// the floor may be gone.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/player/Movement.hpp"
#include "game/player/PlayerManager.hpp"

namespace game::save {

class SavedPlayerPosition {
 public:
  /// Whether the player's body is at the home dove, wherever the map says that he is.
  bool IsAboard() const;
  void SavePlayerPosition();
  /// Puts the body where it was saved, or on a free floor when none is near that place.
  void SetPlayerOnFreePosition();

 private:
  glm::vec3 FreePosition(const glm::vec3& saved) const;
  bool IsFree(const glm::vec3& position) const;

  player::PlayerManager& _players = engine::Bound();
  engine::Ref<player::Movement> _movement = engine::Bound<player::Movement*>();
  construction::NewBuildProxyHelper& _dove = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  core::ChangePositionForDropFromPlayer& _changePosition = engine::Bound();
};

}  // namespace game::save
