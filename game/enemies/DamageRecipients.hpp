// The targets of enemies: the player, pieces of the dove, and points that only lead an enemy on. Of several
// targets, the one with the highest priority comes first.
#pragma once

#include "engine/container/Signal.hpp"
#include "engine/scene/Object.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/enemies/EnemyInterfaces.hpp"

namespace game::construction {
class NewBuildProxyHelper;
}

namespace game::enemies {

class AbstractDamageRecipient;
struct DamageRecipientsWasBorn : engine::Signal<AbstractDamageRecipient&> {};

class AbstractDamageRecipient : public engine::Component, public IDamageRecipient {
 public:
  void Inject(DamageRecipientsWasBorn* wasBorn) { _iWasBorn = wasBorn; }

  int Priority = 0;
  /// Below 0 when this target comes before `other`.
  int CompareTo(const AbstractDamageRecipient& other) const { return other.Priority - Priority; }

 private:
  void OnStarted() override {
    if (_iWasBorn) _iWasBorn->Fire(*this);
  }

  DamageRecipientsWasBorn* _iWasBorn = nullptr;
  FIELDS(AbstractDamageRecipient, Priority)
};

class PlayerDamageRecipient : public AbstractDamageRecipient {
 public:
  void Inject(DamageRecipientsWasBorn* wasBorn, core::Damage& damage,
              core::DamageWithPosition& damageWithPosition);
  void DoDamage(int damage, const std::string& enemyName, const glm::vec3& from) override;

 private:
  core::Damage* _damage = nullptr;
  core::DamageWithPosition* _damageWithPosition = nullptr;
};

/// A target that stands for a construction. A single hit destroys the construction.
class DoveDamageRecipient : public AbstractDamageRecipient {
 public:
  void Inject(DamageRecipientsWasBorn* wasBorn, construction::NewBuildProxyHelper& builder);
  void DoDamage(int damage, const std::string& enemyName, const glm::vec3& from) override;

  construction::NewBuildFullValue Building;

 private:
  construction::NewBuildProxyHelper* _builder = nullptr;
};

/// A target that takes no damage, such as the next point of a shark's way.
class NoDamageRecipient : public AbstractDamageRecipient {
 public:
  void DoDamage(int, const std::string&, const glm::vec3&) override {}
};

/// A target that attracts strangers from afar, but is never struck. No template has one at present.
class NoAttackRecipient : public AbstractDamageRecipient {
 public:
  void DoDamage(int, const std::string&, const glm::vec3&) override {}
};

}  // namespace game::enemies
