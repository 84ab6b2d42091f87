// What a shark notices. A `SharkSense` reports again and again as long as its condition holds.
#pragma once

#include "game/bundles/OpenMap.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/SharedValues.hpp"
#include "game/enemies/DamageRecipientsLocatorManager.hpp"
#include "game/enemies/EnemyBrain.hpp"
#include "game/player/MovementController.hpp"

namespace game::hud {
class SharkDetectorManager;
}

namespace game::enemies {

class SharkSense : public AbstractEnemyBrainTrigger {
 protected:
  virtual void Look() = 0;
  float PauseUpdateSeconds() const override { return 0.1f; }

 private:
  void OnFrame() override {
    if (_enemyManager && IsDoUpdate()) Look();
  }
};

class WayPointReachedTrigger : public SharkSense {
  TypeEnemyBrainTrigger Type() const override { return TypeEnemyBrainTrigger::WayPointReached; }
  void Look() override;
};

/// Reports that the player swims near the shark, or has been in the water for too long.
class BrutalSharkAttackPlayerStartTrigger : public SharkSense {
 public:
  void Inject(DamageRecipientsLocatorManager& recipients, hud::SharkDetectorManager& sharkDetector);

 private:
  TypeEnemyBrainTrigger Type() const override { return TypeEnemyBrainTrigger::StartPlayerAttack; }
  float PauseUpdateSeconds() const override { return 0.15f; }
  void Look() override;
  bool IsNoticed(const glm::vec3& player) const;

  float _shore = 0;  // if set, the shark notices swimmers only in its circle and so many metres around
  FIELDS(BrutalSharkAttackPlayerStartTrigger, _shore)

  DamageRecipientsLocatorManager* _recipients = nullptr;
  hud::SharkDetectorManager* _sharkDetector = nullptr;
};

class BrutalSharkAttackPlayerStopTrigger : public SharkSense {
 public:
  void Inject(DamageRecipientsLocatorManager& recipients) { _recipients = &recipients; }

 private:
  TypeEnemyBrainTrigger Type() const override { return TypeEnemyBrainTrigger::StopPlayerAttack; }
  float PauseUpdateSeconds() const override { return 0; }
  void Look() override;

  DamageRecipientsLocatorManager* _recipients = nullptr;
};

/// Reports whether the target is near enough to bite.
class BrutalSharkAttackTrigger : public SharkSense {
 public:
  void Inject(DamageRecipientsLocatorManager& recipients) { _recipients = &recipients; }

 private:
  TypeEnemyBrainTrigger Type() const override { return TypeEnemyBrainTrigger::StartAnimationAttack; }
  void Look() override;

  DamageRecipientsLocatorManager* _recipients = nullptr;
};

class BrutalSharkCheckObjectsNearTrigger : public SharkSense {
  TypeEnemyBrainTrigger Type() const override { return TypeEnemyBrainTrigger::ObjectsNear; }
  void Look() override;
};

class BrutalSharkGotIntoPositionTrigger : public SharkSense {
  TypeEnemyBrainTrigger Type() const override { return TypeEnemyBrainTrigger::GotIntoPositionForDoveAttack; }
  float PauseUpdateSeconds() const override { return 0.25f; }
  void Look() override;
};

class BrutalSharkStartGnawDoveTrigger : public SharkSense {
  TypeEnemyBrainTrigger Type() const override { return TypeEnemyBrainTrigger::StartGnawDove; }
  float PauseUpdateSeconds() const override { return 0.5f; }
  void Look() override;
};

/// Reports that the attack on the dove is over, or that the player has opened the map.
class BrutalSharkStopAttackDoveTrigger : public SharkSense {
 public:
  void Inject(bundles::OpenMap& openMap);

 private:
  TypeEnemyBrainTrigger Type() const override { return TypeEnemyBrainTrigger::StopDoveAttack; }
  float PauseUpdateSeconds() const override { return 0.5f; }
  void Look() override;
  void OnOpenMap(bundles::StartLoadingCondition);
};

/// Now and then lets the shark attack the dove. Waits while the player swims, visits an island, builds or
/// moves something, and until the lessons are over.
class BrutalSharkStartAttackDoveTrigger : public IEnemyBrainTrigger {
 public:
  BrutalSharkStartAttackDoveTrigger();

  TypeEnemyBrainTrigger Type() const override { return TypeEnemyBrainTrigger::StartDoveAttack; }
  void Listen(IEnemyManager& enemy, OnTrigger onTrigger) override;
  void Pause(bool isPause) override { _isPause = isPause; }

 private:
  int GetRandomDelay() const;
  int Start(int seconds) { return _gameTimer.StartWithoutSave(seconds, true, false); }
  bool IsBlocked() const;
  void OnEndGameTimer(int id);

  const core::ExtraSettings& _extraSettings = engine::Bound();
  core::GameTimer& _gameTimer = engine::Bound();
  player::MovementController& _movementController = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _playerPosition = core::kPlayerPosition.Read();
  struct Hungry {
    engine::Ref<engine::Object> body;  // once the body is gone, so is `enemy`
    IEnemyManager* enemy;
    OnTrigger onTrigger;
    int idStartAttack;
  };
  std::vector<Hungry> _sharks;
  bool _isPause = false;
};

}  // namespace game::enemies
