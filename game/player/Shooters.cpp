#include "game/player/Shooters.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/Text.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/enemies/IDamageView.hpp"
#include "game/player/Ammo.hpp"
#include "game/player/DamageManager.hpp"
#include "game/player/Movement.hpp"

namespace game::player {
namespace {

std::string LayerOf(const engine::physics::Hit& hit) { return engine::LayerName(hit.HitObject().Layer()); }

}  // namespace

COMPONENT(RifleShooter)
COMPONENT(LongrangeShooter)

glm::vec3 AimAt(engine::Object& enemy, const engine::physics::Ray& line, float range) {
  if (const auto hit = engine::physics::Raycast(line, range, {"Enemy"})) return hit->point;
  const auto* const view = enemy.FindAbove<enemies::IDamageView>();
  const engine::Object* const marked = view ? view->ViewDamage() : nullptr;
  return (marked ? *marked : enemy).Position();
}

void RifleShooter::Inject(core::LongrangeHit* longrangeHit, FxSpawner* fx, DamageManager* damage) {
  _longrangeHit = longrangeHit;
  _fxSpawner = fx;
  _damage = damage;
}

void RifleShooter::PreShoot(const std::string&, float range) {
  const engine::Camera* const eyes = engine::Camera::Main();
  if (!eyes) return;
  const engine::physics::Ray line = eyes->CenterRay();
  _fxSpawner->SpawnShot(_fxPlace->Position(), _fxPlace->Rotation());
  Splash(line, range);
  if (const auto hit = _damage->FindEnemy(line, DamageManager::kBeside, range))
    _longrangeHit->Fire(&hit->HitObject(), nullptr);
}

void RifleShooter::Splash(const engine::physics::Ray& line, float range) {
  const auto hit = engine::physics::Raycast(line, range, {"Water", "Default"});
  if (!hit) return;
  if (LayerOf(*hit) == "Water") _fxSpawner->Spawn("Water", hit->point, {1, 0, 0, 0});
  if (engine::Contains(hit->HitObject().Name(), "Target"))
    _fxSpawner->Spawn("Target", hit->point, {1, 0, 0, 0});
}

void LongrangeShooter::Inject(engine::Container& container, Movement* movement, DamageManager* damage) {
  _container = &container;
  _movement = movement;
  _damage = damage;
}

auto LongrangeShooter::Find(const std::string& ammo) const -> const AmmoPrefab& {
  const auto found = std::ranges::find(_myAmmoPrefabs, ammo, &AmmoPrefab::Uid);
  if (found != _myAmmoPrefabs.end()) return *found;
  engine::LogError("не найден боеприпас " + ammo + " !!!!");
  return _myAmmoPrefabs.at(0);
}

void LongrangeShooter::PreShoot(const std::string& ammo, float) {
  DestroyAnimationArrow();
  _arrowAnimation =
      engine::Instantiate(*_container, *Find(ammo).AmmoForAnimation.Get(), _arrowAnimationPlace);
  _arrowAnimation->SetLayer(Owner().Layer());
  constexpr float kWay = 0.2f;  // metres; the hand draws just as far, at the same time
  engine::Tween(*this)
      .Value(0, kWay, 0.5, [this](float way) { Draw(way); })
      .Ease(engine::Easing::Smooth)
      .After(0.16);
}

void LongrangeShooter::Draw(float way) {
  const glm::vec3 place = _rest - glm::vec3(0, 0, way);
  _arrowAnimationPlace->SetLocalPosition(place);
  for (const auto& half : _string) {
    const glm::vec3 slack = _rest - half->LocalPosition(), drawn = place - half->LocalPosition();
    half->SetLocalRotation({glm::normalize(slack), glm::normalize(drawn)});
    half->SetLocalScale({1, glm::length(drawn) / glm::length(slack), 1});
  }
}

void LongrangeShooter::DestroyAnimationArrow() {
  engine::StopTweens(*this);
  Draw(0);
  if (_arrowAnimation) _arrowAnimation->Destroy();
  _arrowAnimation = nullptr;
}

void LongrangeShooter::Shoot(const std::string& ammo, float range) {
  const engine::Camera* const eyes = engine::Camera::Main();
  DestroyAnimationArrow();
  if (!eyes) return;
  auto& arrow = *engine::Instantiate(*_container, *Find(ammo).Ammo.Get()).Find<Ammo>();
  arrow.Owner().SetPosition(_placeForAmmo->Position());
  const engine::physics::Ray line = eyes->CenterRay();
  if (!IsEnemyFoundAndShooted(arrow, line, range))
    arrow.Fly(line.from + 1000.f * glm::normalize(line.direction) - arrow.Owner().Position());
}

bool LongrangeShooter::IsEnemyFoundAndShooted(Ammo& arrow, const engine::physics::Ray& line,
                                              float range) const {
  const auto hit = _damage->FindEnemy(line, DamageManager::kBeside, range);
  if (!hit || IsHidden(hit->HitObject(), line)) return false;
  arrow.FlyTo(hit->HitObject(), AimAt(hit->HitObject(), line, range));
  return true;
}

bool LongrangeShooter::IsHidden(const engine::Object& enemy, const engine::physics::Ray& line) const {
  const glm::vec3 from = _movement ? _movement->Position() : line.from;
  static const engine::LayerMask kPassed{"ColliderBarier", "Ignore Raycast", "Water", "Player", "Arms"};
  const auto first =
      engine::physics::Raycast(line, glm::distance(from, enemy.Position()), engine::LayerMask(~kPassed.bits));
  return first && LayerOf(*first) != "Enemy";
}

}  // namespace game::player
