#include "game/map/Boat.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"

namespace game::map {

COMPONENT(Boat)
COMPONENT(MapDoveMovement)
COMPONENT(UIBoatComponent)

void Boat::Inject(player::MovementController& movement, core::PlayerLookAt& playerLookAt) {
  _movement = &movement;
  _playerLookAt = &playerLookAt;
}

void Boat::Swim(const glm::vec3& position, const glm::vec3& see, int time) {
  _isSwim = true;
  SetPlayer();
  engine::Tween(*this).Move(position, time).Ease(engine::Easing::InSine).Then([this] { Stop(); });
  AccelerationWaterSpeed(see);
  _playerLookAt->Fire(see, 0.01f);
}

void Boat::Stop() {
  Run(GetOff());
  engine::StopTweens(*this);
  if (GetWater()) _waterMove->Stop();
}

/// Sets the player free at the end of this frame.
engine::Routine Boat::GetOff() {
  co_await engine::EndOfFrame{};
  _isSwim = false;
}

void Boat::Pause() { engine::PauseTweens(*this); }
void Boat::Resume() { engine::ResumeTweens(*this); }

void Boat::OnFrame() {
  if (_isSwim) SetPlayer();
}

void Boat::SetPlayer() {
  constexpr glm::vec3 kSeat{0, 0.75f, 0};
  _movement->SetPosition(Owner().Position() + kSeat);
}

void Boat::AccelerationWaterSpeed(const glm::vec3& to) {
  constexpr float kFar = 1000, kTime = 180;  // metres, seconds
  if (GetWater()) _waterMove->Move(glm::normalize(to - Owner().Position()) * kFar, kTime);
}

bool Boat::GetWater() {
  if (!_waterMove) _waterMove = engine::World::Find<world::WaterMove>();
  return static_cast<bool>(_waterMove);
}

void MapDoveMovement::OnFrame() {
  if (std::exchange(_playing, true)) return;
  engine::Tween(*this).Move({0, _height, 0}, _duration).Ease(engine::Easing::InCubic).Then([this] {
    Fall();
  });
}

void MapDoveMovement::Fall() {
  engine::Tween(*this).Move(glm::vec3(0), _duration).Ease(engine::Easing::OutCubic).Then([this] {
    _playing = false;
  });
}

}  // namespace game::map
