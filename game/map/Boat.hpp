// A boat that carries the player over the water, and other parts of boats. The present scenes have none.
#pragma once

#include "game/construction/ConstructionParts.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/player/MovementController.hpp"
#include "game/world/WaterMove.hpp"

namespace game::map {

class Boat : public engine::Component {
 public:
  void Inject(player::MovementController& movement, core::PlayerLookAt& playerLookAt);

  /// Carries the player, who looks at `see`, to `position` in `time` seconds.
  void Swim(const glm::vec3& position, const glm::vec3& see, int time);
  void Stop();
  void Pause();
  void Resume();
  bool GetWater();  // whether the scene has moving water

 private:
  void OnFrame() override;
  void SetPlayer();
  void AccelerationWaterSpeed(const glm::vec3& to);
  engine::Routine GetOff();

  engine::Ref<world::WaterMove> _waterMove;  // found when it is first needed
  player::MovementController* _movement = nullptr;
  core::PlayerLookAt* _playerLookAt = nullptr;
  bool _isSwim = false;
  FIELDS(Boat)
};

/// Lets a dove bob up and down.
class MapDoveMovement : public engine::Component {
  void OnFrame() override;
  void Fall();

  float _duration = 2, _height = 0.3f;  // seconds each way, metres
  bool _playing = false;
  FIELDS(MapDoveMovement, _duration, _height)
};

class UIBoatComponent : public engine::Component, public construction::IDestroyable {
 public:
  engine::Signal<> Disposed;
  std::string Uid;

  const std::string& Icon() const { return _sprite; }
  void OnRemoved() override { Disposed.Fire(); }

 private:
  std::string _sprite, _station;
  FIELDS(UIBoatComponent, _sprite, _station, Uid)
};

}  // namespace game::map
