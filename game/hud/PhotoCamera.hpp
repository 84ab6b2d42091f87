// A camera that takes the place of the player's eyes and circles around the player, who can be seen then.
#pragma once

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Component.hpp"

namespace game::player {
class Movement;
class Player3dView;
}  // namespace game::player

namespace game::hud {

class PhotoCamera : public engine::Component {
 public:
  void Inject(player::Movement* player, player::Player3dView* figure);

  void Show(bool show);
  // Move the camera by so many degrees or metres.
  void Turn(float angle) { Place(_angles + glm::vec2(0, angle), _distance); }
  void Tilt(float angle) { Place(_angles + glm::vec2(angle, 0), _distance); }
  void Approach(float way) { Place(_angles, _distance - way); }

  const glm::vec2& Angles() const { return _angles; }
  float Distance() const { return _distance; }

 private:
  void Place(const glm::vec2& angles, float distance);

  engine::Ref<player::Movement> _player;
  engine::Ref<player::Player3dView> _figure;
  glm::vec3 _center{1, 0, 1};
  glm::vec2 _angles{20, 0};  // degrees down and around the player; `Show` resets the second
  float _distance = 6;
  FIELDS(PhotoCamera)
};

}  // namespace game::hud
