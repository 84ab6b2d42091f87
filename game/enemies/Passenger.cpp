#include "game/enemies/Passenger.hpp"

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/enemies/Boarder.hpp"

namespace game::enemies {

COMPONENT(Passenger)

bool Passenger::Board() {
  VehicleMove* const vehicle = _scene->Get<VehiclesSpawingManager>().Get(_vehicle);
  if (!vehicle) return false;
  _isAboard = true;
  _point = engine::Chance().Int(static_cast<int>(_leaves.x), static_cast<int>(_leaves.y) + 1);
  vehicle->SetPassenger(Owner());
  _scene->Get<core::VehicleArrivedToPoint>().Listen(this, &Passenger::OnVehicleMoved);
  return true;
}

void Passenger::Leave() {
  if (std::exchange(_isAboard, false))
    _scene->Get<core::VehicleManagement>().Fire(_vehicle, {.PassangerForRemove = &Owner()});
}

glm::vec3 Passenger::Water() const {
  const VehicleMove* const vehicle = _scene->Get<VehiclesSpawingManager>().Get(_vehicle);
  return vehicle ? vehicle->WaterBeside(Owner()) : Owner().Position();
}

void Passenger::OnVehicleMoved(std::string vehicle, int point) {
  constexpr float kWait = 6;      // seconds that the vehicle stands still
  constexpr double kReady = 1.8;  // seconds until the passenger leaps
  if (!_isAboard || vehicle != _vehicle || point < _point) return;
  const glm::vec3 water = Water();
  Leave();
  _scene->Get<core::VehiclePause>().Fire(_vehicle, kWait);
  if (_isSeen) _scene->Get<core::PlayerLookAt>().Fire(Owner().Position() + glm::vec3(0, 1.2f, 0), 0.5f);
  engine::Later(*this, kReady, [this, water] {
    auto* const boarder = Owner().Find<Boarder>();
    if (boarder && boarder->IsEnabled()) boarder->LeapInto(water);
  });
}

}  // namespace game::enemies
