// Everybody in the scene whom an enemy could go for.
#pragma once

#include <vector>

#include "game/enemies/DamageRecipients.hpp"

namespace game::enemies {

class DamageRecipientsLocatorManager {
 public:
  using Targets = std::vector<engine::Ref<AbstractDamageRecipient>>;

  DamageRecipientsLocatorManager();

  /// The target with the highest priority around this enemy, or none. A target beside an enemy's body is for
  /// that enemy alone.
  AbstractDamageRecipient* GetMorePriority(const engine::Object& enemy);
  PlayerDamageRecipient* GetPlayer();
  /// Whom everybody can go for, the highest priority first.
  const Targets& GetTargets();

 private:
  void OnWasBorn(AbstractDamageRecipient& recipient);

  Targets _targets, _own;  // of all, and of single enemies
};

}  // namespace game::enemies
