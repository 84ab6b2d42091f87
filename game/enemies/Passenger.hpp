// Lets an enemy come on a vehicle and jump off beside the dove.
#pragma once

#include "engine/scene/Component.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/enemies/VehiclesSpawingManager.hpp"

namespace game::enemies {

class Passenger : public engine::Component {
 public:
  void Inject(engine::Container& scene) { _scene = &scene; }

  /// Takes a place on the vehicle. False when the vehicle isn't there.
  bool Board();
  void Leave();
  /// Where the passenger gets into the water: beside the vehicle, or right below him if the vehicle has gone.
  glm::vec3 Water() const;

 private:
  void OnVehicleMoved(std::string vehicle, int point);

  std::string _vehicle;
  glm::vec2 _leaves{2, 4};  // the first and the last waypoint at which the enemy may jump off
  bool _isSeen = false;     // the player's view turns to the enemy before it jumps off
  FIELDS(Passenger, _vehicle, _leaves, _isSeen)

  engine::Container* _scene = nullptr;
  int _point = 0;  // the waypoint at which the enemy jumps off
  bool _isAboard = false;
};

}  // namespace game::enemies
