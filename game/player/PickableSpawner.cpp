#include "game/player/PickableSpawner.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "engine/physics/Physics.hpp"
#include "game/core/Lessons.hpp"

namespace game::player {
namespace {

bool IsGameScene() { return engine::Scenes::ActiveName() == "Game"; }

}  // namespace

double PickableSpawner::Settings::Next() const {
  return engine::clock::Game() + engine::Chance().Float(Min, Max);
}

PickableSpawner::PickableSpawner() : _playerPosition(core::kPlayerPosition.Read()), _next(_settings.Next()) {
  _pool.MaxSpawnObjects = _settings.MaxSpawnObjects;
  _generator.Initialize();
  engine::Bound<core::Pause>().Listen(this, &PickableSpawner::OnPause);
  engine::Bound<core::TestSpawnPickable>().Listen(this, &PickableSpawner::TestSpawn);
  engine::Bound<core::SpawnSpecialPickable>().Listen(this, &PickableSpawner::SpawnSpecialItem);
}

void PickableSpawner::OnPause(bool isPaused) {
  if (isPaused == _isPause) return;
  _isPause = isPaused;
  if (isPaused)
    _timeDifference = _next - engine::clock::Game();
  else
    _next = engine::clock::Game() + _timeDifference;
}

void PickableSpawner::LateStep() {
  if (!IsGameScene() || !IsAtAnchor()) return;
  if (!std::exchange(_hasBegun, true)) SpawnNear();
  if (engine::clock::Game() <= _next) return;
  SpawnItem(true);
  if (++_pauseForNotMining > 2) {
    _pauseForNotMining = 0;
    if (IsAtAnchor()) SpawnItem(false);
  }
  _next = _settings.Next();
}

/// Makes the things that are near at the start: the first is about to pass, the others follow.
void PickableSpawner::SpawnNear() {
  constexpr float kFirst = 11, kApart = 8, kAside = 3.5f;
  for (int item = 0; item < _settings.AtOnce; ++item) {
    engine::Object* const made = SpawnItem(true);
    const float side = item % 2 ? -kAside : kAside;
    if (made) made->SetPosition({1.5f + side, made->Position().y, kFirst + kApart * item});
  }
}

engine::Object* PickableSpawner::SpawnItem(bool forMining) {
  const auto* const kind =
      forMining ? _generator.GetForLesson(core::Lessons::LessonItem) : _generator.GetForNotMining();
  if (!kind) return nullptr;
  engine::Object* const made = InstantiateItem(*kind, forMining);
  if (!forMining || !IsAtAnchor()) return made;
  if (const auto* const unique = _generator.GetUnique()) InstantiateItem(*unique, true);
  return made;
}

void PickableSpawner::TestSpawn(std::string uid) {
  if (const auto* const kind = _generator.Get(uid)) InstantiateItem(*kind, true);
}

engine::Object* PickableSpawner::InstantiateItem(const items::IPickable& kind, bool forMining,
                                                 std::function<void()> destroyed) {
  if (!IsGameScene()) return nullptr;
  engine::Object* const made = _pool.Get(kind.Uid(), forMining);
  if (!made) return nullptr;
  auto& pickable = made->FindOrAdd<PickableComponent>();
  pickable.SetUid(kind.Uid());
  pickable.Kind = kind.Type();
  pickable.Enable();
  if (_onSpawn) _onSpawn(pickable);
  made->SetLocalPosition(GetPositionForSpawn(forMining));
  made->SetLocalAngles({0, engine::Chance().Int(0, 360), 0});
  if (destroyed) pickable.ActionOnDisable.Add(std::move(destroyed));
  return made;
}

float PickableSpawner::GetPosition() const {
  constexpr int kTests = 100;
  engine::Random& chance = engine::Chance();
  for (int test = 0; test < kTests; ++test) {
    const float place = chance.Float(-0.5f, 0.5f);
    if (chance.Float(0, 1) < _settings.Curve.At(place)) return place;
  }
  return chance.Float(-0.5f, 0.5f);
}

glm::vec3 PickableSpawner::CheckItem(bool forMining) const {
  static const engine::LayerMask kItems{"Item"};
  constexpr int kTests = 10;
  for (int test = 0;; ++test) {
    const glm::vec3 place(GetPosition() * _settings.Width, 0, engine::Chance().Float(-3, 0));
    if (!forMining || test == kTests) return place;
    const glm::vec3 above = _pool.Owner().ToWorld(place) + glm::vec3(0, 20, 0);
    if (!engine::physics::SweepSphere(1, {above, {0, -1, 0}}, 30, kItems, engine::physics::Triggers::Ignore))
      return place;
  }
}

/// Moves things that aren't `forMining` far to the side, clear of the dove however large that is.
glm::vec3 PickableSpawner::GetNewPosition(const glm::vec3& place, bool forMining) const {
  if (forMining) return place;
  const float width = _dove.GetDoveLengthByCoordX(), length = _dove.GetDoveLengthByCoordZ();
  const float side = engine::Chance().Int(0, 2) ? 1 : -1;
  const float away = std::abs(place.x) + std::min(width - 2, 30.f) + _settings.Width +
                     engine::Chance().Float(0, _settings.Width);
  return {away < width + 2 ? width + 2 : away * side, place.y, place.z + length + 1};
}

glm::vec3 PickableSpawner::GetPositionForSpawn(bool forMining) {
  glm::vec3 place = GetNewPosition(CheckItem(forMining), forMining);
  if (const float apart = place.x - _lastX; std::abs(apart) < 2) place.x += apart < 0 ? -2 : 2;
  _lastX = place.x;
  return place;
}

void PickableSpawner::SpawnSpecialItem(std::string uid, glm::vec3 position) {
  if (!core::Lessons::TutorialDone) return;
  const auto* const kind = _generator.Get(uid);
  if (!kind) return;
  engine::Object* const made = InstantiateItem(*kind, true);
  if (made && _lastNeedPosition) {
    made->SetPosition(*std::exchange(_lastNeedPosition, std::nullopt));
  } else if (position != glm::vec3(0)) {
    if (made)
      made->SetPosition(position);
    else
      _lastNeedPosition = position;
  }
}

}  // namespace game::player
