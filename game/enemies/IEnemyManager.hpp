// Controls one enemy, and is what the rest of the game sees of the enemy.
#pragma once

#include "engine/scene/Object.hpp"
#include "game/enemies/EnemyModels.hpp"

namespace game::enemies {

struct IDestroy {
  virtual ~IDestroy() = default;
  /// Cleans up when the enemy has died or is removed. The enemy's body may be gone already.
  virtual void Destroy() = 0;
};

struct IEnemyManager : IDestroy {
  virtual std::string GetUid() const = 0;          // of this enemy alone: "Shark.1" and the body's id
  virtual std::string GetTruncateUid() const = 0;  // "Shark.1"
  virtual const EnemyModel& GetModel() const = 0;
  virtual engine::Object* GetObject() const = 0;  // the enemy's body, or none
  virtual void Pause() = 0;
  virtual void Resume() = 0;
  /// Called once, before `StartEnemy`.
  virtual void Initialiaze(engine::Object& body, const EnemyModel& model) = 0;
  virtual void StartEnemy() = 0;
  virtual void DoDamage(float damage) = 0;
  virtual bool IsAlive() const = 0;
  virtual bool IsAggressiveNow() const = 0;  // the enemy hunts or attacks; always false for spitting spiders
};

}  // namespace game::enemies
