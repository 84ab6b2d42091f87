#include "game/hud/PhotoCamera.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/player/Movement.hpp"
#include "game/player/Player3dManager.hpp"

namespace game::hud {

COMPONENT(PhotoCamera)

void PhotoCamera::Inject(player::Movement* player, player::Player3dView* figure) {
  _player = player;
  _figure = figure;
}

void PhotoCamera::Show(bool show) {
  if (show == Owner().IsActiveItself()) return;
  if (show) {
    constexpr float kBeforeThem = 150;
    if (_player) {
      _center = _player->Position();
      _angles.y = _player->Owner().Angles().y + kBeforeThem;
    }
    Place(_angles, _distance);
  }
  if (_figure && _player) _figure->StandIn(show ? &_player->Owner() : nullptr);
  Owner().SetActive(show);
}

/// Keeps the camera above the sea. The nearer it is to the player, the steeper it has to look down.
void PhotoCamera::Place(const glm::vec2& angles, float distance) {
  _distance = std::clamp(distance, 1.f, 30.f);
  _angles = {std::clamp(angles.x, std::max(2.f, 17 - 3 * _distance), 90.f), angles.y};
  Owner().SetAngles({_angles, 0});
  Owner().SetPosition(_center - Owner().Forward() * _distance);
}

}  // namespace game::hud
