// Weapons that shoot. They take their ammunition out of the backpack, and lose durability by every shot.
#pragma once

#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/Weapon.hpp"

namespace game::player {

class LongrangeWeapon : public Weapon, public IActivityWithAmmo {
 public:
  LongrangeWeapon();

  items::ThingUse Type() const override { return items::ThingUse::LongrangeWeapon; }
  int GetAmountAmmo(const items::Item& weapon) override;

 protected:
  void Hit(const items::Item& item) override;
  int GetAmountAmmo() const;
  /// Whether a hit by `ammo` came from this weapon. Arrows have an object, bullets have none.
  virtual bool IsMine(const engine::Object* ammo) const = 0;
  /// Begins a shot. `start` runs at once, `end` when the animation gets to the shot.
  void Begin(const items::Item& item, ArmsDrawer::Action end, ArmsDrawer::Action start = {});
  /// Takes a round out of the backpack, for a shot that is fired now. False if there is none.
  bool SpendRound();
  IShooter* GetShooter() { return _arms.GetShooter(); }

 private:
  void ShootEnemy();
  void OnHit(engine::Object* hitObject, engine::Object* ammo);
  std::shared_ptr<items::StackContainer> GetContainer() const { return _backpacks.GetLargeBackpack(); }

  items::PlayerBackpacksManager& _backpacks = engine::Bound();
};

class Bow : public LongrangeWeapon {
 public:
  Bow();

  items::ThingUse Type() const override { return items::ThingUse::Bow; }
  void Disable() override;

 protected:
  void Hit(const items::Item& item) override;
  bool IsMine(const engine::Object* ammo) const override { return ammo; }
};

/// Shoots with pistols and rifles.
class Pistol : public LongrangeWeapon {
 public:
  items::ThingUse Type() const override { return items::ThingUse::Pistol; }

 protected:
  void Hit(const items::Item& item) override;
  bool IsMine(const engine::Object* ammo) const override { return !ammo; }
};

}  // namespace game::player
