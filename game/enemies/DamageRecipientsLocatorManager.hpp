// Everybody in the scene whom an enemy could go for.
#pragma once

#include <vector>

#include "game/enemies/DamageRecipients.hpp"

namespace game::enemies {

class DamageRecipientsLocatorManager {
 public:
  using Targets = std::vector<engine::Ref<AbstractDamageRecipient>>;

  DamageRecipientsLocatorManager();

  /// The first choice of everybody, or none.
  AbstractDamageRecipient* GetMorePriority();
  PlayerDamageRecipient* GetPlayer();
  /// Those that still exist, the highest priority first.
  const Targets& GetTargets();

 private:
  void OnWasBorn(AbstractDamageRecipient& recipient);

  Targets _targets;
};

}  // namespace game::enemies
