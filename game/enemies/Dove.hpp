// A dove of enemies that catches up with the player from behind, stops at some distance and can sink there.
// Nothing in the game uses it at present.
#pragma once

#include "engine/scene/Object.hpp"
#include "game/ui/Action.hpp"

namespace game::enemies {

class Dove : public engine::Component {
 public:
  /// Puts the dove behind the player, unless it is under way already.
  void Initialiaze(const glm::vec3& playerPosition);
  void Move(ui::Action onEnd);
  void Destroy();
  glm::vec3 GetPosition() const { return Owner().Position(); }

  bool IsMove = false;

 private:
  float _startDistanceFromPlayer = 60, _endDistanceFromPlayer = 12;  // metres
  float _timeForMoved = 20, _timeToSink = 5;                         // seconds
  float _depthForSink = 4;
  FIELDS(Dove, _startDistanceFromPlayer, _endDistanceFromPlayer, _timeForMoved, _timeToSink, _depthForSink)

  glm::vec3 _endPosition{0};
};

}  // namespace game::enemies
