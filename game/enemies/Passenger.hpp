// Comes on a vehicle and leaves it beside the dove.
#pragma once

#include "engine/scene/Component.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/enemies/VehiclesSpawingManager.hpp"

namespace game::enemies {

class Passenger : public engine::Component {
 public:
  void Inject(engine::Container& scene) { _scene = &scene; }

  /// False when its vehicle isn't there.
  bool Board();
  void Leave();
  /// Beside its vehicle, or below it if that has gone.
  glm::vec3 Water() const;

 private:
  void OnVehicleMoved(std::string vehicle, int point);

  std::string _vehicle;
  glm::vec2 _leaves{2, 4};  // the first and the last waypoint at which it may jump off
  bool _isSeen = false;     // the player's view turns to it as it does
  FIELDS(Passenger, _vehicle, _leaves, _isSeen)

  engine::Container* _scene = nullptr;
  int _point = 0;  // where it leaves
  bool _isAboard = false;
};

}  // namespace game::enemies
