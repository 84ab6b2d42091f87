#pragma once

#include "game/construction/ConstructionParts.hpp"
#include "game/player/Movement.hpp"

namespace game::world {

/// A ladder, which the player climbs while they touch it.
class LadderController : public engine::Component, public construction::IDisabledComponentInBuildPreview {
 public:
  void Disable() override { SetEnabled(false); }

 private:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerLeave(engine::Collider& other) override;
  void OnDisabled() override { Leave(); }
  void Leave();

  engine::Ref<player::Movement> _player;
  FIELDS(LadderController)
};

}  // namespace game::world
