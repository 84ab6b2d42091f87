// A box with things in it.
#pragma once

#include "engine/container/Signal.hpp"
#include "engine/scene/Object.hpp"

namespace game::world {

class DropContainerComponent : public engine::Component {
 public:
  std::string Uid;                                          // whose loot it holds
  engine::Signal<DropContainerComponent&> OnDestroyAction;  // once, when it is switched off or gone
  FIELDS(DropContainerComponent, Uid)

  void Activate(bool isActive) { Owner().SetActive(isActive); }

 private:
  void OnDisabled() override {
    // An enemy's is switched off before anybody listens, until the enemy is dead.
    if (OnDestroyAction.HasListeners() && !std::exchange(_hasEnded, true)) OnDestroyAction.Fire(*this);
  }

  bool _hasEnded = false;
};

}  // namespace game::world
