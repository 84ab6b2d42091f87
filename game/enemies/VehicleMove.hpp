// Moves a vehicle and its passengers along its route. At the end of the route the vehicle is removed.
#pragma once

#include <vector>

#include "engine/scene/Object.hpp"
#include "game/core/EnemySignals.hpp"

namespace game::enemies {

struct Waypoint {
  glm::vec3 Place{0};
  float Speed = 0;  // metres a second from here on; 0 is as before
  FIELDS(Waypoint, Place, Speed)
};

class VehicleMove : public engine::Component {
 public:
  void Inject(core::VehicleArrivedToPoint& arrived) { _arrived = &arrived; }

  /// Starts at the first waypoint. At each later waypoint `VehicleArrivedToPoint` fires with `uid`.
  void StartMove(const std::string& uid, std::vector<Waypoint> path);
  void SetSpeed(float speed) { _speed = speed; }  // from the next waypoint on
  void Pause(float seconds) { _pauseLeft = seconds; }
  void SetGamePause(bool pause) { _isGamePaused = pause; }

  void Stop() { _path.clear(); }        // for good
  void LookAt(const glm::vec3& point);  // turns the bow to `point`

  void SetPassenger(engine::Object& passenger);
  void SetPassenger(engine::Object& passenger, const glm::vec3& place);  // in the vehicle's coordinates
  void RemovePassanger(const engine::Object& passenger);
  void RemoveAllPassengers() { _passengers.clear(); }
  /// Where a passenger gets into the water, on the side towards the player's dove.
  glm::vec3 WaterBeside(const engine::Object& passenger) const;

 private:
  struct Seat {
    engine::Ref<engine::Object> passenger;
    glm::vec3 place;  // in the vehicle's coordinates
  };

  void OnFrame() override;
  void NextPoint();

  float _deck = 0.05f, _apart = 1;  // how high passengers stand, and how far from each other
  float _leap = 1.8f;               // metres from the vehicle's middle to the water beside it
  FIELDS(VehicleMove, _deck, _apart, _leap)

  core::VehicleArrivedToPoint* _arrived = nullptr;
  std::string _uid;
  std::vector<Waypoint> _path;
  std::vector<Seat> _passengers;
  size_t _point = 0;                // the waypoint that the vehicle heads for
  float _speed = 0, _legSpeed = 0;  // metres a second: as last set, and as used until `_point`
  float _shrinking = 0;             // part of the vehicle's size lost with each metre of a dive
  float _pauseLeft = 0;             // seconds
  int _seats = 0;                   // how many were ever taken
  bool _isGamePaused = false;
};

}  // namespace game::enemies
