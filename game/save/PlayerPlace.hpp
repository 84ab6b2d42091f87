// Where the player stands on the home dove. It is kept at each save; by the next start a wall may stand
// there, or the floor be gone.
#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Observable.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/player/Movement.hpp"
#include "game/player/PlayerManager.hpp"

namespace game::save {

class PlayerPlace {
 public:
  PlayerPlace(player::PlayerManager& players, player::Movement* movement, core::ObserverManager& observers,
              construction::NewBuildProxyHelper& dove, core::ChangePositionForDropFromPlayer& changePosition)
      : _players(players),
        _movement(movement),
        _position(observers.GetObserver<core::PositionType>("PlayerPosition")),
        _dove(dove),
        _changePosition(changePosition) {}

  void SavePlayerPosition();
  /// Puts the body where it was saved, or on a free floor when it can no longer stand there.
  void SetPlayerOnFreePosition();

 private:
  glm::vec3 FreePosition(const glm::vec3& saved) const;
  bool IsFree(const glm::vec3& position) const;

  player::PlayerManager& _players;
  engine::Ref<player::Movement> _movement;
  std::shared_ptr<core::IObserverLite<core::PositionType>> _position;
  construction::NewBuildProxyHelper& _dove;
  core::ChangePositionForDropFromPlayer& _changePosition;
};

}  // namespace game::save
