#include "game/enemies/Boarder.hpp"

#include <algorithm>

#include "engine/audio/Audio.hpp"
#include "engine/base/Clock.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/enemies/Mover.hpp"
#include "game/enemies/Passenger.hpp"

namespace game::enemies {
namespace {

// Heights of its feet.
constexpr float kAfloat = -1.6f, kHanging = -0.5f, kAboard = 0.05f, kFallen = -0.7f, kDrifting = -0.5f;
constexpr float kHalfFloor = 0.75f;

glm::vec3 Level(const glm::vec3& way) { return {way.x, 0, way.z}; }

}  // namespace

COMPONENT(Boarder)

void Boarder::Initialize(IAttacker& attacker, float speed) {
  _attacker = attacker;
  _speed = speed;
  auto* const passenger = Owner().Find<Passenger>();
  SetStage(passenger && passenger->Board() ? Stage::Riding : Stage::Swimming);
}

void Boarder::SetPause(bool pause) {
  _isPause = pause;
  pause ? engine::PauseTweens(*this) : engine::ResumeTweens(*this);
}

void Boarder::SetStage(Stage stage) {
  _stage = stage;
  _floor.reset();
  _nextLook = 0;
  _nextBlow = engine::clock::Game() + _secondsForBlow;
  Owner().Find<Mover>()->SetEnabled(stage == Stage::Aboard);
  auto& animator = *engine::Ref(Owner().Find<engine::Animator>());
  animator.SetBool("Swimming", stage == Stage::Swimming);
  animator.SetBool("ClimbingOnLadder", stage == Stage::Climbing);
  animator.SetBool("Hanging", stage == Stage::Hanging);
}

void Boarder::Drift() {
  engine::StopTweens(*this);
  SetEnabled(false);
  if (auto* const passenger = Owner().Find<Passenger>()) passenger->Leave();
  if (_stage == Stage::Aboard) return;
  glm::vec3 place = Owner().Position();
  place.y = kDrifting;
  engine::Tween(*this).Move(place, 1).Then([this, place] {
    engine::Tween(*this)
        .Move(place + glm::vec3(0, 0.06f, 0), 1.5)
        .Ease(engine::Easing::InOutSine)
        .BackAndForth();
  });
}

void Boarder::OnFrame() {
  const float seconds = engine::clock::Frame();
  if (_isPause || !_attacker || seconds <= 0) return;
  if (_stage == Stage::Aboard && Owner().Position().y < kFallen) Dive();  // through a hole, or over the edge
  if (_stage == Stage::Swimming || _stage == Stage::Hanging) LookForFloor();
  if (_stage == Stage::Swimming) Swim(seconds);
  if (_breaks && IsAtDove()) BreakThrough();
}

/// The nearest one, or one beside it where nothing stands in the way.
void Boarder::LookForFloor() {
  constexpr float kDetour = 2;
  if (engine::clock::Game() < _nextLook) return;
  _nextLook = engine::clock::Game() + 0.5;
  const auto far = [this](const construction::NewBuildFullValue& floor) {
    return glm::length(Level(floor.Value->Position - Owner().Position()));
  };
  const auto nearest = [&](const std::vector<construction::NewBuildFullValue>& floors) {
    const auto found = std::ranges::min_element(floors, {}, far);
    return found == floors.end() ? std::nullopt : std::optional(*found);
  };
  const auto any = nearest(_dove->GetWater()), free = nearest(_dove->GetFreeWaterConstructions());
  _floor = any && free && far(*free) < far(*any) + kDetour ? free : any;
  if (_stage == Stage::Hanging && (!_floor || far(*_floor) > 2 * kHalfFloor)) Dive();  // it has lost its hold
}

/// The place beside the floor that is the nearest to it.
glm::vec3 Boarder::Edge() const {
  constexpr float kBeside = 0.25f;
  const glm::vec3 middle = _floor->Value->Position, way = Level(Owner().Position() - middle);
  const glm::vec3 reach(kHalfFloor + kBeside);
  return Level(middle) + glm::clamp(way, -reach, reach);
}

/// Away from the others around it.
glm::vec3 Boarder::Evade() const {
  constexpr float kAround = 0.9f;
  const glm::vec3 here = Owner().Position();
  glm::vec3 away(0);
  for (const engine::Collider* const other :
       engine::physics::OverlapSphere(here + glm::vec3(0, 1, 0), kAround, {"Enemy"}))
    if (&other->Owner() != &Owner()) away += Level(here - other->Owner().Position());
  return glm::length(away) > 0.01f ? glm::normalize(away) : away;
}

void Boarder::Swim(float seconds) {
  constexpr float kSwimming = 0.6f, kRise = 1.5f;  // part of its speed; metres a second
  glm::vec3 place = Owner().Position();
  place.y += std::clamp(kAfloat - place.y, -kRise * seconds, kRise * seconds);
  if (_floor) {
    const glm::vec3 way = Level(Edge() - place), evading = Evade();
    const float left = glm::length(way);
    if (left < (evading == glm::vec3(0) ? 0.1f : 0.5f)) return Arrive();
    const glm::vec3 course = glm::normalize(way / left + evading);
    place += course * std::min(_speed * kSwimming * seconds, left);
    Owner().LookAt(place + course);
  }
  Owner().SetPosition(place);
}

void Boarder::Arrive() {
  constexpr float kInwards = 0.5f;
  const glm::vec3 middle = Level(_floor->Value->Position), edge = Level(Owner().Position());
  Owner().LookAt({middle.x, Owner().Position().y, middle.z});
  SetStage(_climbs ? Stage::Climbing : Stage::Hanging);
  if (!_climbs) {
    engine::Tween(*this).Move(edge + glm::vec3(0, kHanging, 0), 0.6);
    return;
  }
  const glm::vec3 up = edge + glm::vec3(0, kAboard, 0);
  engine::Tween(*this).Move(up, 0.9).Then(
      [this, in = glm::mix(up, middle + glm::vec3(0, kAboard, 0), kInwards)] {
        engine::Tween(*this).Move(in, 0.4).Then([this] { SetStage(Stage::Aboard); });
      });
}

/// Only after it has neither struck nor come any further for a while.
void Boarder::BreakThrough() {
  using construction::BuildingHitResult;
  const double now = engine::clock::Game();
  const bool isBusy = _attacker->IsCooling() || glm::distance(Owner().Position(), _rested) > 0.4f;
  if (isBusy) {
    _rested = Owner().Position();
    _nextBlow = now + _secondsForBlow;
  }
  if (now < _nextBlow) return;
  _nextBlow = now + _secondsForBlow;
  const int obstacle = FindObstacle();
  const BuildingHitResult result = obstacle ? _dove->Hit(obstacle) : BuildingHitResult::NotAllowed;
  if (result != BuildingHitResult::Hit && result != BuildingHitResult::Destroy) return;
  Owner().Find<engine::Animator>()->SetTrigger("Hit");
  if (auto* const source = Owner().Find<engine::AudioSource>())
    source->PlaySound(result == BuildingHitResult::Hit ? "dove-hit" : "dove-break");
}

/// What it hangs on to, or what stands before it; 0 for nothing.
int Boarder::FindObstacle() const {
  if (_stage == Stage::Hanging) return _floor ? _floor->Value->InstanceId : 0;
  static const engine::LayerMask kBuilt{"Wall", "Barricade", "Station", "HighStructure"};
  const auto hit = engine::physics::Cast({Owner().Position() + glm::vec3(0, 0.8f, 0), Owner().Forward()},
                                         1.2f, kBuilt, engine::physics::Triggers::Ignore);
  for (const engine::Object* each = hit ? &hit->HitObject() : nullptr; each; each = each->Parent())
    if (_dove->Get(each->Id())) return each->Id();
  return 0;
}

}  // namespace game::enemies
