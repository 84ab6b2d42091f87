// A shark's attack on the dove: it swims out, turns, leaps at a piece and gnaws it until it breaks.
#pragma once

#include <optional>

#include "engine/graphics/Effects.hpp"
#include "engine/scene/Tween.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/enemies/DamageRecipients.hpp"
#include "game/enemies/EnemyBrain.hpp"
#include "game/enemies/MapShark.hpp"
#include "game/player/ScreenShaking.hpp"
#include "game/startup/MusicPlayer.hpp"

namespace game::enemies {

/// Chooses the piece of the dove to bite.
class BrutalSharkDoveAttackPath {
 public:
  struct Target {
    glm::vec3 place;
    glm::vec3 side;  // direction from the piece to open water
    construction::NewBuildFullValue building;
  };
  /// The piece to bite. On one side it has open water for `freeFoundations` cells, its own cell counted. None
  /// when no such piece can be reached.
  std::optional<Target> GetRightTarget(const glm::vec3& shark, int freeFoundations) const;

 private:
  std::optional<glm::vec3> FreeSide(const glm::vec3& place, int freeFoundations) const;

  const PriorityForShark& _priorityForShark = engine::Bound();
  construction::NewBuildProxyHelper& _builder = engine::Bound();
  const construction::NewBuildSettings& _settings = engine::Bound();
};

/// Leads the shark to the piece by moving `_point`, to which the shark swims.
class BrutalSharkAttackDove : public engine::Component {
 public:
  void Inject(BrutalSharkDoveAttackPath& attackPath) { _attackPath = &attackPath; }

  void GetIntoPosition();
  void DisableGetIntoPosition() { _leg = Leg::None; }
  void GetIntoPositionEnd();
  void EndAttack();
  /// The piece that the shark leaps at or gnaws, else null.
  DoveDamageRecipient* DamageRecipient() const;

  bool IsEndAttack = false;      // the attack is over, or should end
  bool HasEaten = false;         // the shark has destroyed the piece
  bool GotIntoPosition = false;  // the shark is where it leaps from
  glm::vec3 AttackPosition{0};

 private:
  enum class Leg { None, Out, Back };
  void OnFrame() override;
  void Lead(float metres);
  bool IsThere() const;

  int _shiftForNumberFoundations = 6;
  engine::Ref<engine::Object> _point;
  FIELDS(BrutalSharkAttackDove, _shiftForNumberFoundations, _point)

  BrutalSharkDoveAttackPath* _attackPath = nullptr;
  Leg _leg = Leg::None;
  glm::vec3 _side{0}, _place{0};  // of the piece
};

class BrutalSharkGetIntoPositionForDoveAttackExecutor : public AbstractEnemyBrainExecutor {
 public:
  TypeEnemyBrainExecutors Type() const override {
    return TypeEnemyBrainExecutors::GetIntoPositionForDoveAttack;
  }
  void Execute(IEnemyManager& enemy, bool isEnable) override;
};

class BrutalSharkJumpAttackExecutor : public AbstractMonoEnemyBrainExecutor {
 public:
  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::JumpAttack; }
  void Execute(IEnemyManager& enemy, bool isEnable) override;
  void Pause(bool isPause, double deltaTimeAfterPause) override;

 private:
  engine::Ref<engine::Particles> _splash;
  FIELDS(BrutalSharkJumpAttackExecutor, _splash)

  engine::RunningTween _leap, _breach;
};

class BrutalSharkGnawDoveExecutor : public AbstractMonoEnemyBrainExecutor {
 public:
  void Inject(const core::ExtraSettings& extraSettings) { _extraSettings = &extraSettings; }

  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::GnawDove; }
  /// Called again and again while the shark holds on.
  void Execute(IEnemyManager& enemy, bool isEnable) override;

 private:
  void AfterPauseAddTime(double seconds) override;
  void Gnaw(const std::string& who);

  engine::Ref<engine::AudioSource> _jaws;  // their sounds are heard across the whole dove
  FIELDS(BrutalSharkGnawDoveExecutor, _jaws)

  const core::ExtraSettings* _extraSettings = nullptr;
  std::optional<double> _begin;  // game time, like `_nextSound`
  double _nextSound = 0;
};

class BrutalSharkEnemyMusicExecutor : public AbstractEnemyBrainExecutor {
 public:
  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::AttackMusic; }
  void Execute(IEnemyManager&, bool isEnable) override {
    if (_musicPlayer) isEnable ? _musicPlayer->BeginFight(this) : _musicPlayer->EndFight(this);
  }

 private:
  engine::Ref<startup::MusicPlayer> _musicPlayer = engine::Bound<startup::MusicPlayer*>();
};

/// Makes the deck tremble below the player.
class EnemyScreenShakeExecutor : public AbstractEnemyBrainExecutor {
 public:
  TypeEnemyBrainExecutors Type() const override { return TypeEnemyBrainExecutors::CameraShake; }
  void Execute(IEnemyManager&, bool isEnable) override {
    if (_cameraShaker) _cameraShaker->Shake(isEnable);
  }

 private:
  engine::Ref<player::CameraShaker> _cameraShaker = engine::Bound<player::CameraShaker*>();
};

}  // namespace game::enemies
