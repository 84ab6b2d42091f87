// Finds the targets of enemies in the scene.
#pragma once

#include <vector>

#include "game/enemies/DamageRecipients.hpp"

namespace game::enemies {

class DamageRecipientsLocatorManager {
 public:
  using Targets = std::vector<engine::Ref<AbstractDamageRecipient>>;

  DamageRecipientsLocatorManager();

  /// The target with the highest priority around `enemy`, or none. Targets that lie below the same parent as
  /// an enemy's body are for that enemy alone.
  AbstractDamageRecipient* GetMorePriority(const engine::Object& enemy);
  PlayerDamageRecipient* GetPlayer();
  /// The targets that all enemies share, the highest priority first.
  const Targets& GetTargets();

 private:
  void OnWasBorn(AbstractDamageRecipient& recipient);

  Targets _targets, _own;  // for all enemies, and for single enemies
};

}  // namespace game::enemies
