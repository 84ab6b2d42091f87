#include "game/enemies/Boarder.hpp"

#include <algorithm>

#include "engine/audio/Audio.hpp"
#include "engine/base/Clock.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/Locators.hpp"
#include "game/enemies/Mover.hpp"
#include "game/enemies/Passenger.hpp"

namespace game::enemies {
namespace {

// Heights of the enemy's feet.
constexpr float kAfloat = -1.6f, kHanging = -0.5f, kAboard = 0.05f, kFallen = -0.7f, kDrifting = -0.5f;
constexpr float kArm = 0.5f;    // metres from which an enemy gets hold of an edge
constexpr float kSight = 60;    // metres; boarders see the player anywhere on the dove
constexpr float kChest = 0.8f;  // metres above the enemy's feet

engine::LayerMask Built() { return {"Default", "Wall", "Barricade", "Station", "HighStructure"}; }

}  // namespace

COMPONENT(Boarder)

void Boarder::Inject(construction::NewBuildProxyHelper& dove, DoveNavMeshUpdater& updater,
                     EnemyFabric& enemies, player::Movement* player, player::CameraShaker* cameraShaker) {
  _dove = &dove;
  _navMeshUpdater = &updater;
  _enemies = &enemies;
  _player = player;
  _cameraShaker = cameraShaker;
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
  _boardingPlace.reset();
  _nextLook = 0;
  _nextBlow = engine::clock::Game() + _secondsForBlow;
  Owner().Find<Mover>()->SetEnabled(stage == Stage::Aboard);
  if (stage != Stage::Riding)
    for (AbstractLocator* const locator : Owner().FindAllBelow<AbstractLocator>()) locator->SetRadius(kSight);
  auto& animator = *engine::Ref(Owner().Find<engine::Animator>());
  animator.SetBool("Swimming", stage == Stage::Swimming || stage == Stage::Leaving);
  animator.SetBool("ClimbingOnLadder", stage == Stage::Climbing);
  animator.SetBool("Hanging", stage == Stage::Hanging);
}

void Boarder::LeapInto(const glm::vec3& water) {
  constexpr double kCrouch = 0.2, kFlight = 0.8;  // seconds, as in the animation
  constexpr float kHeight = 1.1f;
  const glm::vec3 from = Owner().Position(), way = glm::vec3(water.x, kAfloat, water.z) - from;
  Owner().LookAt({water.x, from.y, water.z});
  Owner().Find<engine::Animator>()->SetTrigger("Leap");
  const auto fly = [=, this](float part) {
    Owner().SetPosition(from + way * part + glm::vec3(0, 4 * kHeight * part * (1 - part), 0));
  };
  engine::Tween(*this).Value(0, 1, kFlight, fly).Ease(engine::Easing::Linear).After(kCrouch).Then([this] {
    Dive();
  });
}

void Boarder::Dive() {
  SetStage(Stage::Swimming);
  if (auto* const source = Owner().Find<engine::AudioSource>()) source->PlaySound("splash");
}

void Boarder::Drift() {
  engine::StopTweens(*this);
  SetEnabled(false);
  auto* const passenger = Owner().Find<Passenger>();
  if (passenger) passenger->Leave();
  if (_stage == Stage::Aboard) return;
  if (_stage != Stage::Riding || !passenger) return Sink();
  const glm::vec3 water = passenger->Water();  // a dead passenger falls over the side
  engine::Tween(*this).Move({water.x, Owner().Position().y, water.z}, 0.6).Then([this] { Sink(); });
}

/// Moves the dead body to where it floats.
void Boarder::Sink() {
  const float away = _stage == Stage::Climbing ? 1.5f : 0.7f;  // metres, to float beside the dove, not below
  glm::vec3 place = Owner().Position();
  if (_stage == Stage::Hanging || _stage == Stage::Climbing) {
    place -= Owner().Forward() * away;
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
  const float seconds = engine::clock::Delta();
  if (_isPause || !_attacker || seconds <= 0) return;
  if (_stage == Stage::Aboard && Owner().Position().y < kFallen) Dive();  // fell into a hole or off the edge
  if (_stage == Stage::Swimming || _stage == Stage::Hanging) LookForBoardingPlace();
  if (_stage == Stage::Aboard) _navMeshUpdater->Update();
  if (_stage == Stage::Swimming) Swim(seconds);
  constexpr float kStep = 1.6f;  // metres from the edge, where the enemy begins to climb down
  if (_stage == Stage::Aboard && _isKeptOut && glm::distance(Flat(Owner().Position()), _entry) < kStep)
    return ClimbDown();
  if (IsAtDove()) BreakThrough();
}

void Boarder::LookForBoardingPlace() {
  if (engine::clock::Game() < _nextLook) return;
  _nextLook = engine::clock::Game() + 0.5;
  BoardingMap map(*_dove);
  if (_isKeptOut) map.KeepWeak(*_dove);
  if (!_breaks && _player) map.KeepNear(_player->Position());
  _boardingPlace = map.FindPlace(Owner().Position());
  if (_isKeptOut && !_boardingPlace) return Leave();
  if (_stage != Stage::Hanging) return;
  const bool hasHold =
      _boardingPlace && glm::distance(Flat(Owner().Position()), _boardingPlace->Place) <= kArm;
  if (!hasHold) return Dive();
  if (_climbs && !_isKeptOut && !_boardingPlace->IsWalled && HasRoom()) Climb();
}

/// Whether there is room to climb aboard. There is none while the player stands close by, where he can be
/// struck from the edge.
bool Boarder::HasRoom() const {
  constexpr float kRoom = 1.6f;
  if (!_player) return true;
  const glm::vec3 landing = Landing() + glm::vec3(0, kChest, 0), way = _player->Position() - landing;
  return glm::length(way) > kRoom || engine::physics::Raycast({landing, way}, glm::length(way), Built(),
                                                              engine::physics::Triggers::Ignore);
}

/// The direction away from other enemies close by, zero without any.
glm::vec3 Boarder::Evade() const {
  constexpr float kAround = 0.9f;
  const glm::vec3 here = Owner().Position();
  glm::vec3 away(0);
  for (const engine::Collider* const other :
       engine::physics::OverlapSphere(here + glm::vec3(0, 1, 0), kAround, {"Enemy"}))
    if (other->Owner().Tag() == "Enemy" && &other->Owner() != &Owner())
      away += Flat(here - other->Owner().Position());
  return glm::length(away) > 0.01f ? glm::normalize(away) : away;
}

void Boarder::Swim(float seconds) {
  constexpr float kSwimming = 0.6f, kRise = 1.5f;  // part of `_speed`; metres a second
  glm::vec3 place = Owner().Position();
  place.y += std::clamp(kAfloat - place.y, -kRise * seconds, kRise * seconds);
  if (_boardingPlace) {
    const glm::vec3 way = Flat(_boardingPlace->Course - place), evading = Evade();
    const float left = glm::length(way);
    if (left < (evading == glm::vec3(0) ? 0.1f : kArm)) {
      if (_boardingPlace->Course == _boardingPlace->Place) return Arrive();
      _nextLook = 0;  // looks at once for the way around the next corner
    }
    if (left > 1e-3f) {
      const glm::vec3 course = glm::normalize(way / left + evading);
      place += course * std::min(_speed * kSwimming * seconds, left);
      Owner().LookAt(place + course);
    }
  }
  Owner().SetPosition(place);
}

/// Takes hold of the edge. `LookForBoardingPlace` decides whether the enemy climbs aboard.
void Boarder::Arrive() {
  constexpr float kRising = 0.6f;
  const glm::vec3 middle = _boardingPlace->Floor.Value->Position, here = Owner().Position();
  SetStage(Stage::Hanging);
  _nextLook = engine::clock::Game() + kRising + 0.1;
  Owner().LookAt({middle.x, here.y, middle.z});
  engine::Tween(*this).Move({here.x, kHanging, here.z}, kRising);
}

/// Where the enemy stands when it has climbed aboard.
glm::vec3 Boarder::Landing() const {
  return glm::mix(Flat(Owner().Position()), Flat(_boardingPlace->Floor.Value->Position), 0.5f) +
         glm::vec3(0, kAboard, 0);
}

/// Climbs aboard, unless it has done so too often without attacking anybody or breaking anything.
void Boarder::Climb() {
  constexpr int kTries = 3;
  if (++_climbsInVain > kTries) return GiveUp();
  const glm::vec3 landing = Landing(), here = Owner().Position();
  _entry = Flat(here);
  SetStage(Stage::Climbing);
  engine::Tween(*this).Move({here.x, kAboard, here.z}, 0.8).Then([this, landing] {
    engine::Tween(*this).Move(landing, 0.4).Then([this] { SetStage(Stage::Aboard); });
  });
}

void Boarder::ClimbDown() {
  Owner().LookAt(2.f * Owner().Position() - _entry - glm::vec3(0, Owner().Position().y, 0));
  SetStage(Stage::Climbing);
  engine::Tween(*this).Move(_entry + glm::vec3(0, kAboard, 0), 0.8).Then([this] {
    engine::Tween(*this).Move(_entry + glm::vec3(0, kHanging, 0), 0.8).Then([this] { Dive(); });
  });
}

/// Hits the piece in the enemy's way once the enemy has neither attacked anybody nor moved on for a while. An
/// enemy that breaks nothing leaves instead.
void Boarder::BreakThrough() {
  using construction::BuildingHitResult;
  const double now = engine::clock::Game();
  const bool isBusy = _attacker->IsCooling() || glm::distance(Owner().Position(), _rested) > 0.4f;
  if (_attacker->IsCooling()) _climbsInVain = 0;
  if (isBusy) {
    _rested = Owner().Position();
    _nextBlow = now + _secondsForBlow;
  }
  if (now < _nextBlow) return;
  _nextBlow = now + _secondsForBlow;
  if (!_breaks) return Leave();
  const auto obstacle = FindObstacle();
  if (!obstacle) return GiveUp();
  const std::string uid = obstacle->Value->Uid;
  const BuildingHitResult result = _dove->Hit(obstacle->Value->InstanceId);
  const bool isDestroyed = result == BuildingHitResult::Destroy;
  if (isDestroyed) {
    _destroyedBuildings.insert(uid);
    _isKeptOut = false;
    _climbsInVain = 0;
  }
  Owner().Find<engine::Animator>()->SetTrigger("Hit");
  if (_cameraShaker) _cameraShaker->Blow();
  if (auto* const source = Owner().Find<engine::AudioSource>())
    source->PlaySound(isDestroyed ? "dove-break" : "dove-hit");
}

/// Whether the player can be reached on foot. Other enemies may still block the way.
bool Boarder::HasWay() const {
  constexpr float kBeside = 2;  // metres between the end of the way and the player
  const auto& ground = engine::NavMesh::Current();
  if (_stage != Stage::Aboard || !_player || !ground) return false;
  const auto way = ground->FindPath(Owner().Position(), _player->Position());
  return !way.empty() && glm::distance(way.back(), _player->Position()) < kBeside;
}

/// Sends the enemy back into the sea, to look for a side that it can break, unless a way leads to the player.
/// An enemy that gives up again while it is still aboard is trapped, and leaves for good.
void Boarder::GiveUp() {
  if (!_isKeptOut && HasWay()) return;
  const bool isTrapped = std::exchange(_isKeptOut, true) && _stage == Stage::Aboard;
  if (isTrapped) return Leave();
  if (_stage == Stage::Hanging) Dive();
}

/// Dives below the dove, swims out of sight and is removed.
void Boarder::Leave() {
  constexpr glm::vec3 kDown(0, -4, 0), kOut(0, -4, 25);
  const glm::vec3 place = Flat(Owner().Position());
  const glm::quat way = engine::FromAngles({0, glm::degrees(std::atan2(place.x, place.z)), 0});
  SetStage(Stage::Leaving);
  engine::Tween(*this).Move(place + kDown, 2).Then([=, this] {
    engine::Tween(*this).Move(place + way * kOut, 6).Then([this] { _enemies->Destroy(Owner(), false); });
  });
}

/// The breakable piece in the enemy's way, or none. For an enemy that hangs on the edge, a piece of that
/// edge.
std::optional<construction::NewBuildFullValue> Boarder::FindObstacle() const {
  constexpr float kReach = 1.2f, kWidth = 0.3f;
  const auto isWeak = [this](const construction::NewBuildFullValue& piece) {
    const int id = piece.Value->InstanceId;
    return _dove->Get(id) && _dove->IsCanDestroy(id);  // another enemy may have just destroyed the piece
  };
  if (_stage == Stage::Hanging) {
    if (!_boardingPlace) return std::nullopt;
    const auto weak = std::ranges::find_if(_boardingPlace->Outer, isWeak);
    return weak == _boardingPlace->Outer.end() ? std::nullopt : std::optional(*weak);
  }
  const glm::vec3 chest = Owner().Position() + glm::vec3(0, kChest, 0);
  const glm::vec3 way = _player ? Flat(GoalFor(_player->Position()) - chest) : Owner().Forward();
  for (const engine::physics::Hit& hit : engine::physics::SweepSphereAll(
           kWidth, {chest, way}, kReach, Built(), engine::physics::Triggers::Ignore))
    for (const engine::Object* each = &hit.HitObject(); each; each = each->Parent())
      if (const auto building = _dove->Get(each->Id()); building && isWeak(*building)) return building;
  return std::nullopt;
}

}  // namespace game::enemies
