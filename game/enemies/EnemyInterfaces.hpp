// The interfaces between the components of an enemy's body. The brain puts them together: a locator finds
// somebody, a mover goes there, an attacker strikes.
#pragma once

#include <glm/vec3.hpp>

#include "game/enemies/IEnemyManager.hpp"

namespace game::enemies {

struct IPause {
  virtual ~IPause() = default;
  virtual void SetPause(bool pause) = 0;
};
struct IDamage {
  virtual ~IDamage() = default;
  virtual bool Damage(float damage) = 0;  // true when this damage has killed the enemy
};
struct IAlive {
  virtual ~IAlive() = default;
  virtual bool IsAlive() const = 0;
};

struct ILocatorController {
  virtual ~ILocatorController() = default;
  virtual void SetLocate(bool locate) = 0;  // whether there is a target; `SetLocateTarget` is called first
  virtual bool Locate() const = 0;
  virtual void SetLocateTarget(const glm::vec3& point) = 0;
};
struct ILocator : virtual IPause {
  virtual void InitializeLocator(ILocatorController& controller, float radius) = 0;
};
struct IBotLocator {
  virtual ~IBotLocator() = default;
  virtual void SetBotAsActive(bool active) = 0;
};

struct IMoveController {
  virtual ~IMoveController() = default;
  virtual void SetInMove(bool inMove) = 0;
  virtual void CheckMoveActivity() = 0;  // called every frame, before the mover moves
  virtual bool IsAggressiveNow() const { return false; }
  virtual float SpeedFactor() const = 0;                // the present factor on the usual speed
  virtual void SetSpeed(float speed) = 0;               // 0 to 1, for the animation
  virtual void Climb(bool state, float direction) = 0;  // a ladder, up (1) or down (-1)
};
struct IMover : virtual IPause {
  virtual void Initialize(IMoveController& controller, float speed) = 0;
  virtual void SetPoint(const glm::vec3& point) = 0;
  virtual void SetMinDistance(float distance) = 0;
  virtual void Stop() = 0;  // for good
};
struct INavigatorController {
  virtual ~INavigatorController() = default;
  virtual void SetPoint(const glm::vec3& point) = 0;
};

struct IMortalAnimation {
  virtual ~IMortalAnimation() = default;
  virtual void GetHit() = 0;
  virtual void Flinch() = 0;  // a hit that doesn't stop the enemy
  virtual void Die() = 0;
  virtual void Fear() = 0;
};
struct IAttackAnimation {
  virtual ~IAttackAnimation() = default;
  virtual void Attack() = 0;
};

struct IAttacker : virtual IPause {
  virtual void Initialize(IAlive& alive, IAttackAnimation& animation, const EnemyModel& model,
                          float reaction) = 0;
  virtual void SetEnable(bool enable) = 0;
  virtual void CoolDownRefresh() = 0;  // no new attack within the next second
  virtual bool IsCooling() const = 0;  // after an attack, until the next one is due
};
struct IMortal : IDamage, IDestroy {
  virtual void Initialize(IMortalAnimation& animation, float health, float healthBarDistance) = 0;
  virtual float GetHealthInPercentFromMax() const = 0;
};
struct ICoward {
  virtual ~ICoward() = default;
  virtual void Enable(IMortalAnimation& animation, IMover& mover, const EnemyModel& model) = 0;
  virtual bool Fear() = 0;  // true when the stranger begins to flee
  virtual void Die() = 0;
};

/// A target of enemies, such as the player.
struct IDamageRecipient {
  virtual ~IDamageRecipient() = default;
  /// `from`: where the enemy is.
  virtual void DoDamage(int damage, const std::string& enemyName, const glm::vec3& from) = 0;
};
struct IEnemyMarker {
  virtual ~IEnemyMarker() = default;
  /// `isAggressive` is asked each frame.
  virtual void Initialize(const std::string& uid, const std::string& icon,
                          std::function<bool()> isAggressive) = 0;
  virtual void DestroyMarker() = 0;
};

}  // namespace game::enemies
