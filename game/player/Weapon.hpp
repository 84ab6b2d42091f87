// Strikes with weapons, and with items that have no better use. Away from home or in danger, axes and hooks
// strike the same way.
#pragma once

#include "engine/physics/Physics.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/enemies/CheckAggressiveEnemyNear.hpp"
#include "game/items/Storage.hpp"
#include "game/player/Activity.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/AudioActivity.hpp"
#include "game/player/CarriedTools.hpp"
#include "game/player/DamageManager.hpp"
#include "game/player/WeaponModels.hpp"

namespace game::player {

class Weapon : public AudioActivity, public IActivity {
 public:
  Weapon();

  items::ThingUse Type() const override { return items::ThingUse::Weapon; }
  void Act(const items::Item* item) override;
  bool IsUse() override { return _isUse; }
  void Disable() override { _isDisable = true; }

 protected:
  /// One blow, unless the last one isn't over.
  virtual void Hit(const items::Item& item);
  /// Takes the range and damage of this weapon from now on. False, and no change, if `uid` is no weapon.
  bool GetWeapon(const std::string& uid);
  bool IsRecovering() const { return _timerId != 0 || _isUse; }
  /// Whether tools strike like weapons now: on islands and strangers' doves, while a shark attacks, and with
  /// an aggressive enemy near.
  bool IsWeapon() const;
  void StartAttack(const std::string& uid);
  float GetDamage() const;
  /// Takes a point of durability from the item that was used last. If it breaks, the hand lets go of it.
  void UseItem();

  ArmsDrawer& _arms = engine::Bound();
  DamageManager& _damageManager = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();

  const WeaponModel* _weapon = nullptr;  // the weapon that strikes, null at first
  std::string _useItem;                  // what was used last
  bool _isUse = false;                   // from a press until the next press counts
  bool _isDisable = false;               // put away: a blow under way hits nothing
  bool _isSwim = false;
  bool _isHeadShot = false;

 private:
  void OnSwim(bool isSwimming) { _isSwim = isSwimming; }
  void OnDefence(bool isAttacked) { _defence = isAttacked; }
  void EndAttack(int timer);
  void HitEnemy();

  const WeaponModels& _weaponsDB = engine::Bound();
  core::GameTimer& _gameTimer = engine::Bound();
  CarriedTools& _tools = engine::Bound();
  const enemies::CheckAggressiveEnemyNear& _enemyNear = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _playerPosition = core::kPlayerPosition.Read();
  int _timerId = 0;  // no other blow begins until this timer ends
  bool _defence = false;
};

/// Whether an enemy's head is on this line.
bool IsHeadOn(const engine::physics::Ray& ray, float length);

}  // namespace game::player
