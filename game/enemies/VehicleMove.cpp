#include "game/enemies/VehicleMove.hpp"

#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::enemies {

constexpr float kSunk = 0.1f;  // part of its size that a vehicle keeps in the second half of a dive

COMPONENT(VehicleMove)

void VehicleMove::StartMove(const std::string& uid, std::vector<Waypoint> path) {
  _uid = uid;
  _path = std::move(path);
  _point = 0;
  Owner().SetPosition(_path.front().Place);
  if (_path.size() > 1) Owner().LookAt(_path[1].Place);
  NextPoint();
}

void VehicleMove::NextPoint() {
  if (_path[_point].Speed > 0) _speed = _path[_point].Speed;
  _legSpeed = _speed;
  if (++_point >= _path.size()) return Owner().Destroy();
  const glm::vec3 way = _path[_point].Place - Owner().Position();
  _shrinking = way.y < 0 ? 2 * (1 - kSunk) / glm::length(way) : 0;
  glm::vec3 ahead = _path[_point].Place;
  ahead.y = Owner().Position().y;  // the vehicle doesn't dip its bow
  LookAt(ahead);
}

void VehicleMove::LookAt(const glm::vec3& point) {
  if (glm::distance(point, Owner().Position()) > 0.1f) engine::Tween(*this).LookAt(point, 2);
}

void VehicleMove::OnFrame() {
  const float seconds = engine::clock::Delta();
  if (_isGamePaused || _point >= _path.size()) return;
  if (_pauseLeft > 0) {
    _pauseLeft -= seconds;
    return;
  }
  const glm::vec3 way = _path[_point].Place - Owner().Position();
  const float left = glm::length(way), step = _legSpeed * seconds;
  const bool isThere = left <= step;
  Owner().SetPosition(isThere ? _path[_point].Place : Owner().Position() + way / left * step);
  if (_shrinking > 0)
    Owner().SetLocalScale(glm::vec3(std::max(kSunk, Owner().LocalScale().x - _shrinking * step)));
  for (const Seat& seat : _passengers)
    if (seat.passenger) seat.passenger->SetPosition(Owner().ToWorld(seat.place));
  if (!isThere) return;
  _arrived->Fire(_uid, static_cast<int>(_point));
  if (!_path.empty()) NextPoint();  // a listener may have stopped the vehicle
}

/// Puts the first passenger in the middle, and the others before and behind him by turns.
void VehicleMove::SetPassenger(engine::Object& passenger) {
  const int row = (_seats + 1) / 2 * (_seats % 2 ? 1 : -1);
  ++_seats;
  SetPassenger(passenger, {0, _deck, static_cast<float>(row) * _apart});
}

void VehicleMove::SetPassenger(engine::Object& passenger, const glm::vec3& place) {
  _passengers.push_back({passenger, place});
  passenger.SetPosition(Owner().ToWorld(place));
}

void VehicleMove::RemovePassanger(const engine::Object& passenger) {
  std::erase_if(_passengers, [&](const Seat& seat) { return seat.passenger.Get() == &passenger; });
}

glm::vec3 VehicleMove::WaterBeside(const engine::Object& passenger) const {
  constexpr glm::vec3 kDove(0);
  glm::vec3 place = Owner().ToLocal(passenger.Position());
  place.x = std::copysign(_leap, Owner().ToLocal(kDove).x);
  return Owner().ToWorld(place);
}

}  // namespace game::enemies
