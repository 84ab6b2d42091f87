// Marks an object that can be looted, such as a box or a dead enemy.
#pragma once

#include "engine/container/Signal.hpp"
#include "engine/scene/Object.hpp"

namespace game::world {

class DropContainerComponent : public engine::Component {
 public:
  /// The row in the table "loot". A dead player's bundle has a name such as "PlayerCorpse_3" instead.
  std::string Uid;
  engine::Signal<DropContainerComponent&> OnDestroyAction;  // fires once the component is off or gone
  FIELDS(DropContainerComponent, Uid)

  void Activate(bool isActive) { Owner().SetActive(isActive); }

 private:
  void OnDisabled() override {
    // The component of a living enemy is switched off before anybody listens. That isn't its end yet.
    if (OnDestroyAction.HasListeners() && !std::exchange(_hasEnded, true)) OnDestroyAction.Fire(*this);
  }

  bool _hasEnded = false;
};

}  // namespace game::world
