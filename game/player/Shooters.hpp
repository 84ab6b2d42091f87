// How a bow, a pistol and a rifle shoot. Each shooter is a component of the weapon's model in the hand.
#pragma once

#include "engine/physics/Physics.hpp"
#include "engine/scene/Template.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/player/Fx.hpp"
#include "game/player/IShooter.hpp"

namespace game::player {

class Ammo;
class DamageManager;
class Movement;

/// The point to hit: where `line` meets an enemy, else the part of `enemy` to aim at, or its position.
glm::vec3 AimAt(engine::Object& enemy, const engine::physics::Ray& line, float range);

/// A pistol or rifle, which hits as soon as the player presses.
class RifleShooter : public engine::Component, public IShooter {
 public:
  void Inject(core::LongrangeHit* longrangeHit, FxSpawner* fx, DamageManager* damage);

  void PreShoot(const std::string& ammo, float range) override;
  void Shoot(const std::string&, float) override {}

 private:
  void Splash(const engine::physics::Ray& line, float range);

  engine::Ref<engine::Object> _fxPlace;  // the muzzle
  FIELDS(RifleShooter, _fxPlace)

  core::LongrangeHit* _longrangeHit = nullptr;
  FxSpawner* _fxSpawner = nullptr;
  DamageManager* _damage = nullptr;
};

/// A bow. The other hand draws the string with an arrow on it, and lets go.
class LongrangeShooter : public engine::Component, public IShooter {
 public:
  void Inject(engine::Container& container, Movement* movement, DamageManager* damage);

  void PreShoot(const std::string& ammo, float range) override;
  void Shoot(const std::string& ammo, float range) override;
  void CancelShot() override { DestroyAnimationArrow(); }

 private:
  struct AmmoPrefab {
    std::string Uid;
    engine::TemplateRef Ammo, AmmoForAnimation;  // what flies, and what lies on the string
    FIELDS(AmmoPrefab, Uid, Ammo, AmmoForAnimation)
  };

  void OnCreated() override { _rest = _arrowAnimationPlace->LocalPosition(); }
  void OnDisabled() override { DestroyAnimationArrow(); }
  void DestroyAnimationArrow();
  void Draw(float way);
  const AmmoPrefab& Find(const std::string& ammo) const;
  bool IsEnemyFoundAndShooted(Ammo& arrow, const engine::physics::Ray& line, float range) const;
  bool IsHidden(const engine::Object& enemy, const engine::physics::Ray& line) const;

  engine::Ref<engine::Object> _placeForAmmo, _arrowAnimationPlace;
  std::vector<engine::Ref<engine::Object>> _string;  // the string's halves, from the bow's tips to the arrow
  std::vector<AmmoPrefab> _myAmmoPrefabs;
  FIELDS(LongrangeShooter, _placeForAmmo, _arrowAnimationPlace, _string, _myAmmoPrefabs)

  engine::Container* _container = nullptr;
  Movement* _movement = nullptr;
  DamageManager* _damage = nullptr;
  engine::Ref<engine::Object> _arrowAnimation;
  glm::vec3 _rest{0};  // where the arrow lies on the string
};

}  // namespace game::player
