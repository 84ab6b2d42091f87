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
constexpr float kArm = 0.5f;  // it gets hold of an edge from so far

}  // namespace

COMPONENT(Boarder)

void Boarder::Inject(construction::NewBuildProxyHelper& dove, player::Movement* player,
                     player::DoveTremor* tremor) {
  _dove = &dove;
  _player = player;
  _tremor = tremor;
}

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
  constexpr float kAway = 0.7f;  // it lies along the dove's side, not below it
  glm::vec3 place = Owner().Position();
  if (_stage == Stage::Hanging) {
    place -= Owner().Forward() * kAway;
    engine::Tween(*this).TurnBy({0, 80, 0}, 1.4);
  }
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
  if (_stage != Stage::Hanging) return;
  constexpr float kRoom = 1.6f;  // that it needs beside the player
  const bool hasHold = _floor && glm::distance(Level(Owner().Position()), Edge()) <= kArm;
  if (!hasHold) return Dive();
  if (_climbs && (!_player || glm::distance(_player->Position(), Landing()) > kRoom)) Climb();
}

/// The place beside the floor that is the nearest to it.
glm::vec3 Boarder::Edge() const {
  constexpr float kHalfFloor = 0.75f, kBeside = 0.25f;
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
    if (other->Owner().Tag() == "Enemy" && &other->Owner() != &Owner())
      away += Level(here - other->Owner().Position());
  return glm::length(away) > 0.01f ? glm::normalize(away) : away;
}

void Boarder::Swim(float seconds) {
  constexpr float kSwimming = 0.6f, kRise = 1.5f;  // part of its speed; metres a second
  glm::vec3 place = Owner().Position();
  place.y += std::clamp(kAfloat - place.y, -kRise * seconds, kRise * seconds);
  if (_floor) {
    const glm::vec3 way = Level(Edge() - place), evading = Evade();
    const float left = glm::length(way);
    if (left < (evading == glm::vec3(0) ? 0.1f : kArm)) return Arrive();
    const glm::vec3 course = glm::normalize(way / left + evading);
    place += course * std::min(_speed * kSwimming * seconds, left);
    Owner().LookAt(place + course);
  }
  Owner().SetPosition(place);
}

/// It holds on to the edge, and climbs up from there if it can.
void Boarder::Arrive() {
  constexpr float kRising = 0.6f;
  const glm::vec3 middle = _floor->Value->Position, here = Owner().Position();
  SetStage(Stage::Hanging);
  _nextLook = engine::clock::Game() + kRising + 0.1;
  Owner().LookAt({middle.x, here.y, middle.z});
  engine::Tween(*this).Move({here.x, kHanging, here.z}, kRising);
}

/// Where it stands when it has climbed aboard.
glm::vec3 Boarder::Landing() const {
  return glm::mix(Level(Owner().Position()), Level(_floor->Value->Position), 0.5f) + glm::vec3(0, kAboard, 0);
}

void Boarder::Climb() {
  const glm::vec3 landing = Landing(), here = Owner().Position();
  SetStage(Stage::Climbing);
  engine::Tween(*this).Move({here.x, kAboard, here.z}, 0.8).Then([this, landing] {
    engine::Tween(*this).Move(landing, 0.4).Then([this] { SetStage(Stage::Aboard); });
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
  const auto building = _dove->Get(obstacle);
  if (!building) return;
  const std::string uid = building->Value->Uid;
  const BuildingHitResult result = _dove->Hit(obstacle);
  if (result != BuildingHitResult::Hit && result != BuildingHitResult::Destroy) return;
  if (result == BuildingHitResult::Destroy) _destroyedBuildings.insert(uid);
  Owner().Find<engine::Animator>()->SetTrigger("Hit");
  if (_tremor) _tremor->Blow();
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
