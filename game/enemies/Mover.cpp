#include "game/enemies/Mover.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/enemies/EnemyFabric.hpp"

namespace game::enemies {
namespace {

constexpr float kGravity = 9.8f;  // speed of falling, in metres a second

/// All movers that are enabled.
std::vector<const Mover*>& Walking() {
  static std::vector<const Mover*> walking;
  return walking;
}

/// The present navmesh, or null.
const engine::NavMesh* Ground() { return engine::NavMesh::Current().get(); }

/// Whether a link in the ground is a ladder. Other links are doors.
bool IsLadder(const glm::vec3& way) { return std::abs(way.y) > glm::length(Flat(way)) / 2; }

bool IsBetween(const engine::LayerMask& what, const glm::vec3& from, const glm::vec3& to) {
  return engine::physics::Raycast({from, to - from}, glm::distance(from, to), what,
                                  engine::physics::Triggers::Ignore)
      .has_value();
}

/// Whether a wall stands between the two points, or a door that isn't open yet.
bool IsShut(const glm::vec3& from, const glm::vec3& to) {
  constexpr glm::vec3 kChest(0, 0.8f, 0);
  return IsBetween({"Wall"}, from + kChest, to + kChest);
}

/// Whether a floor lies between the feet and the point, so that no blow gets through. The floor on which the
/// point itself lies doesn't count.
bool IsFloorBetween(const glm::vec3& feet, const glm::vec3& point) {
  return IsBetween({"Foundation"}, feet + glm::vec3(0, 0.7f, 0), point + glm::vec3(0, 0.1f, 0));
}

}  // namespace

COMPONENT(Mover)

void Mover::Inject(core::Swimming& swimming, EnemyFabric& enemies) {
  _enemies = &enemies;
  swimming.Leave(this, &Mover::OnSwimming);
  swimming.Listen(this, &Mover::OnSwimming);
}

void Mover::OnEnabled() { Walking().push_back(this); }

void Mover::OnDisabled() {
  std::erase(Walking(), this);
  _isBetween = false;
}

void Mover::Initialize(IMoveController& controller, float speed) {
  _controller = controller;
  _speed = speed;
}

void Mover::SetPoint(const glm::vec3& point) {
  const bool isAtWater = _isPlayerSwimming && Owner().Position().y < 0;  // nobody wades after a swimmer
  _hasPoint = !isAtWater;
  if (!_hasPoint) return;
  if (glm::distance(point, _point) > 3) _nextSearch = 0;
  _point = point;
}

void Mover::OnLateFrame() {
  const float seconds = engine::clock::Delta();
  if (_controller && _ground != engine::NavMesh::Current()) LookAround();
  if (!_controller || seconds <= 0) return;
  _controller->CheckMoveActivity();
  SetInMove(!_isPause && _hasPoint && IsFar());
  if (_inMove) {
    Walk(seconds);
  } else if (!_isBetween) {  // nothing pushes an enemy off a ladder
    const glm::vec3 push = Evade(glm::vec3(0)) + StepBack();
    if (!_isStanding || push != glm::vec3(0)) Go(push * seconds);
  }
  if (!_leans) return;
  _lean += (Slope() - _lean) * std::min(seconds * 8, 1.f);
  Owner().SetAngles({_lean.x, Owner().Angles().y, _lean.y});
}

void Mover::Stop() {
  SetEnabled(false);
  const glm::vec2 slope = Slope();
  if (slope != _lean) engine::Tween(*this).Turn({slope.x, Owner().Angles().y, slope.y}, 0.8);
}

/// The pitch and the roll with which a body lies on the ground below, in degrees.
glm::vec2 Mover::Slope() const {
  const auto ground =
      engine::physics::Raycast({Owner().Position() + glm::vec3(0, 0.5f, 0), {0, -1, 0}}, 1, {"Island"});
  if (!ground || ground->normal.y < 0.6f) return glm::vec2(0);
  const glm::vec3 ahead = glm::normalize(Flat(Owner().Forward())), right(ahead.z, 0, -ahead.x);
  return glm::degrees(glm::vec2(std::atan(glm::dot(ground->normal, ahead) / ground->normal.y),
                                -std::asin(glm::dot(ground->normal, right))));
}

/// Runs when the navmesh has changed. Moves the enemy onto walkable ground, or removes it when no such ground
/// is near, such as inside a rock.
void Mover::LookAround() {
  _ground = engine::NavMesh::Current();
  if (_aside <= 0 || !_ground || _ground->IsEmpty() || !_ground->Covers(Owner().Position())) return;
  if (const auto ground = _ground->Nearest(Owner().Position(), _aside)) return Owner().SetPosition(*ground);
  const IEnemyManager* const enemy = _enemies->GetManager(Owner());
  engine::LogWarning((enemy ? enemy->GetTruncateUid() : Owner().Name()) +
                     " is left out: nobody can stand where it is set down");
  _enemies->Destroy(Owner(), false);
}

/// Whether the enemy still has to walk: it is neither beside the point nor at the end of the way there.
bool Mover::IsFar() {
  if (_isBetween) return true;  // nobody stops on a ladder or in a door
  const glm::vec3& at = Owner().Position();
  constexpr float kRaised = 1.3f;  // metres up or down that the enemy reaches from `_minDistance`
  // Looks for walls at chest height, where blows go. A slanting wall may hide the chest but not the feet.
  const float floor = std::max(at.y, _point.y - 0.7f);
  const bool isBeside = glm::length(Flat(_point - at)) < _minDistance &&
                        glm::distance(_point, at) < std::hypot(_minDistance, kRaised) &&
                        !IsShut({at.x, floor, at.z}, {_point.x, floor, _point.z}) &&
                        !IsFloorBetween(at, _point);
  if (isBeside) return false;
  if (engine::clock::Game() >= _nextSearch) Search();
  return _way.empty() || glm::distance(Flat(_way.back()), Flat(at)) > 0.2f ||
         std::abs(_way.back().y - at.y) > 1;
}

void Mover::SetInMove(bool inMove) {
  if (std::exchange(_inMove, inMove) == inMove) return;
  _pace = 0;
  _controller->SetInMove(inMove);
}

/// Looks for a way. The time of the next search is random, so that not all enemies search in one frame.
void Mover::Search() {
  _nextSearch = engine::clock::Game() + engine::Chance().Float(0.4f, 0.7f);
  _way.clear();
  const glm::vec3& at = Owner().Position();
  const float above = _point.y - at.y;
  const bool isOnOtherStorey = above > 1.5f || above < -0.8f;  // the straight way would end below or above
  if (Ground() && (isOnOtherStorey || !Ground()->IsStraight(at, _point)))
    _way = Ground()->FindPath(at, _point);
}

void Mover::Walk(float seconds) {
  const glm::vec3 start = Owner().Position();
  while (Ground() && !_isBetween && _way.size() > 1) {
    const float left = glm::length(Flat(_way[0] - start));  // without heights, which differ on slopes
    const bool isLink = Ground()->IsLink(_way[0], _way[1]);
    // A wide body can't come as near to a corner as the way does, but sees past it.
    const bool isThere = isLink || left < 0.002f || Ground()->IsStraight(start, _way[1]);
    if (left > 0.4f + Room() || !isThere) break;
    if (isLink && !IsLadder(_way[1] - _way[0]) && IsShut(_way[0], _way[1])) break;
    _isBetween = isLink;
    _way.erase(_way.begin());
  }
  const glm::vec3 next = _way.empty() ? _point : _way.front();
  if (_isBetween && IsLadder(next - start)) return ClimbTo(next, seconds);

  const glm::vec3 ahead = Flat(next - start);
  const glm::vec3 course = glm::length(ahead) > 1e-3f ? glm::normalize(ahead) : Owner().Forward();
  const glm::vec3 evading = _isBetween ? course : course + Evade(course);
  const float left = glm::length(ahead), step = std::min(_speed * _controller->SpeedFactor() * seconds, left);
  if (_isBetween) {
    _isBetween = step < left;
    Owner().SetPosition(_isBetween ? start + (next - start) * (step / left) : next);
  } else {
    Go(evading / std::max(glm::length(evading), 1.f) * step);
  }

  const float wanted = glm::degrees(std::atan2(evading.x, evading.z));
  const float turn = engine::WrapAngle(wanted - Owner().Angles().y + 180) - 180, most = _turnSpeed * seconds;
  Owner().SetAngles({0, Owner().Angles().y + std::clamp(turn, -most, most), 0});
  const float real = glm::length(Flat(Owner().Position() - start)) / seconds;
  _pace += (real - _pace) * std::min(seconds * 8, 1.f);
  _controller->SetSpeed(std::clamp(_pace * 0.5f, 0.f, 1.f));
}

void Mover::ClimbTo(const glm::vec3& point, float seconds) {
  constexpr float kClimb = 0.3f;  // metres a second
  const glm::vec3 way = point - Owner().Position();
  const float left = glm::length(way), step = kClimb * seconds;
  _isBetween = left > step;
  Owner().SetPosition(_isBetween ? Owner().Position() + way / left * step : point);
  _controller->Climb(_isBetween, !_isBetween ? 0.f : way.y > 0 ? 1.f : -1.f);
}

glm::vec3 Mover::StepBack() const {
  constexpr float kNear = 0.75f;  // part of `_minDistance`
  constexpr float kPace = 2.5f;   // metres a second
  const glm::vec3 away = Flat(Owner().Position() - _point);
  const float distance = glm::length(away);
  const bool isCrowded = _hasPoint && _controller->IsAggressiveNow() && distance < kNear * _minDistance &&
                         std::abs(_point.y - Owner().Position().y) < 1;
  return isCrowded && distance > 1e-3f ? away / distance * kPace : glm::vec3(0);
}

glm::vec3 Mover::Evade(const glm::vec3& course) const {
  constexpr float kSight = 0.7f;  // metres between two bodies from which one goes around the other
  constexpr float kArms = 0.45f;  // metres that two enemies need between them while they stand and strike
  const float room = course == glm::vec3(0) ? kArms : 0;
  glm::vec3 evading(0);
  for (const Mover* const other : Walking()) {
    if (other == this) continue;
    glm::vec3 away = Flat(Owner().Position() - other->Owner().Position());
    const float distance = glm::length(away), free = distance - Radius() - other->Radius();
    if (free > kSight || std::abs(Owner().Position().y - other->Owner().Position().y) > 2) continue;
    // Two enemies in the same place go apart, each to its own side.
    away = distance > 1e-3f ? away / distance : glm::vec3(Owner().Id() < other->Owner().Id() ? 1 : -1, 0, 0);
    if (free < room) evading += away * std::min((room - free) * 6, 1.5f);
    const float ahead = -glm::dot(course, away);
    if (ahead <= 0.2f) continue;
    const glm::vec3 right(course.z, 0, -course.x);
    const float side = glm::dot(right, away) >= 0 ? 1.f : -1.f;
    evading += right * side * ahead * (1 - std::max(free, 0.f) / kSight);
  }
  return evading;
}

float Mover::Room() const {
  constexpr float kUsual = 0.3f;  // metres that the mesh leaves beside walls
  return std::max(Radius() - kUsual, 0.f);
}

void Mover::Go(const glm::vec3& way) {
  const auto at = Ground() ? Ground()->Step(Owner().Position(), way, Room()) : std::nullopt;
  if (at) {
    Owner().SetPosition(*at);
    _isStanding = true;
  } else if (_character) {
    _character->Move(way - glm::vec3(0, kGravity * engine::clock::Delta(), 0));
    _isStanding = _character->IsGrounded();
  }
}

}  // namespace game::enemies
