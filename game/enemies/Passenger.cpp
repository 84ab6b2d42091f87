#include "game/enemies/Passenger.hpp"

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/enemies/Boarder.hpp"

namespace game::enemies {

COMPONENT(Passenger)

void Passenger::Inject(VehiclesSpawingManager& vehicles, core::VehicleArrivedToPoint& arrived,
                       core::VehicleManagement& management, core::VehiclePause& pause,
                       core::PlayerLookAt& lookAt) {
  _vehicles = &vehicles;
  _management = &management;
  _pause = &pause;
  _lookAt = &lookAt;
  arrived.Leave(this, &Passenger::OnVehicleMoved);
  arrived.Listen(this, &Passenger::OnVehicleMoved);
}

bool Passenger::Board() {
  VehicleMove* const vehicle = _vehicles->Get(_vehicle);
  _isAboard = vehicle;
  _point = engine::Chance().Int(static_cast<int>(_leaves.x), static_cast<int>(_leaves.y) + 1);
  if (vehicle) vehicle->SetPassenger(Owner());
  return _isAboard;
}

void Passenger::Leave() {
  if (std::exchange(_isAboard, false)) _management->Fire(_vehicle, {.PassangerForRemove = &Owner()});
}

void Passenger::OnVehicleMoved(std::string vehicle, int point) {
  constexpr float kWait = 6;  // seconds that the vehicle stands still
  if (!_isAboard || vehicle != _vehicle || point < _point) return;
  Leave();
  _pause->Fire(_vehicle, kWait);
  if (_isSeen) _lookAt->Fire(Owner().Position() + glm::vec3(0, 1.2f, 0), 0.5f);
  engine::Later(*this, 1, [this] {
    auto* const boarder = Owner().Find<Boarder>();
    if (boarder && boarder->IsEnabled()) boarder->Dive();
  });
}

}  // namespace game::enemies
