// A box with things in it.
#pragma once

#include "engine/container/Signal.hpp"
#include "engine/scene/Component.hpp"

namespace game::world {

class DropContainerComponent : public engine::Component {
 public:
  std::string Uid;  // whose loot it holds
  engine::Signal<DropContainerComponent&> OnDestroyAction;
  FIELDS(DropContainerComponent, Uid)

 private:
  void OnDestroyed() override { OnDestroyAction.Fire(*this); }
};

}  // namespace game::world
