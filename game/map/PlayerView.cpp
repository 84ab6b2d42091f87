#include "game/map/PlayerView.hpp"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"

namespace game::map {

COMPONENT(PlayerView)

void PlayerView::Inject(UpdatePath& updatePath, PathDone& pathDone) {
  updatePath.Leave(this, &PlayerView::OnUpdatePath);
  updatePath.Listen(this, &PlayerView::OnUpdatePath);
  pathDone.Leave(this, &PlayerView::OnPathDone);
  pathDone.Listen(this, &PlayerView::OnPathDone);
}

void PlayerView::Show(const glm::vec3& dove, const glm::vec3& boat) {
  _dove->SetPosition(dove);
  _boat->SetPosition(boat);
  ShowBoat();
}

void PlayerView::OnUpdatePath(PathOwner owner, const glm::vec3& point, core::Ticks) {
  if (owner == PathOwner::PlayerDove) Sail(*_dove, point);
  Sail(*_boat, point);
  ShowBoat();
  _bow->SetActive(true);
  _bringingFinish.reset();
}

void PlayerView::Sail(engine::Object& ship, const glm::vec3& point) {
  constexpr float kTurn = 0.2f;
  const glm::vec3 way = point - ship.Position();
  if (glm::dot(way, way) > 1e-8f) {
    const glm::quat ahead = engine::FromAngles(ship.AnglesTowards(point));
    ship.SetRotation(glm::slerp(ship.Rotation(), ahead, kTurn));
  }
  ship.SetPosition(point);
}

engine::Object& PlayerView::BringMeToThePoint(const glm::vec3& point) {
  if (point != _bringingFinish) {
    _bringingFinish = point;
    _bringer->SetPosition(_boat->Position());
    _bringer->SetRotation(_boat->Rotation());
  }
  return *_bringer;
}

void PlayerView::EndBringing() const {
  if (_bringingFinish) _bringer->SetPosition(*_bringingFinish);
}

/// Moves `_bringer` to its goal in a curve, because `_bringer` starts in the direction of the boat.
void PlayerView::OnLateFrame() {
  constexpr float kTurn = 3;  // part of the remaining turn that `_bringer` makes a second
  if (!_bringingFinish) return;
  const glm::vec3 way = *_bringingFinish - _bringer->Position();
  const float distance = glm::length(way), seconds = engine::clock::RealDelta();
  const float step = glm::mix(_minSpeed, _speed, std::min(distance * distance, 1.f)) * seconds;
  if (distance <= std::max(step, 0.3f)) return EndBringing();
  const glm::quat ahead = engine::FromAngles(_bringer->AnglesTowards(*_bringingFinish));
  _bringer->SetRotation(glm::slerp(_bringer->Rotation(), ahead, std::min(kTurn * seconds, 1.f)));
  _bringer->SetPosition(_bringer->Position() + _bringer->Forward() * step);
}

/// Hides the boat while it lies at the dove.
void PlayerView::ShowBoat() {
  constexpr float kMoored = 0.1f;
  _boat->SetActive(glm::distance(_boat->Position(), _dove->Position()) > kMoored);
}

}  // namespace game::map
