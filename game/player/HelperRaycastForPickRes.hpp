// What the player could gather now: the tree, plant or stone in the middle of the view.
#pragma once

#include "engine/scene/Object.hpp"
#include "game/core/Stepable.hpp"
#include "game/world/ResOnIsland.hpp"
#include "game/world/ResOnIslandData.hpp"

namespace game::player {

class HelperRaycastForPickRes : public core::IStepable {
 public:
  struct Target {
    engine::Ref<engine::Object> Thing;
    glm::vec3 Point{0};                // where a tool meets the thing
    const world::Res* Kind = nullptr;  // none when there is nothing in reach
  };

  bool IsPaused() const override { return false; }
  void Step() override;

  const Target& InView() const { return _target; }

 private:
  Target RayCast() const;

  const world::ResOnIslandData& _data = engine::Bound();
  Target _target;
  bool _isSecondStep = false;  // the ray is cast at every other step
};

}  // namespace game::player
