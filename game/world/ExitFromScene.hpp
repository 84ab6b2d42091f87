#pragma once

#include "engine/physics/Collider.hpp"
#include "game/core/StorySignals.hpp"
#include "game/player/MovementController.hpp"

namespace game::world {

/// The water around an island: who swims into it is asked whether to go home, and again only after he has
/// been ashore, or far out. Who backs into it, maybe from a beast, is asked when he turns to the sea.
class ExitFromScene : public engine::Component {
 public:
  void Inject(core::GoHomeDove& goHomeDove, player::MovementController& movement);
  void SetEnable(bool on) { _isEnable = on; }

 private:
  void OnFrame() override;
  void OnTriggerStay(engine::Collider& other) override;
  glm::vec3 WayOut() const;

  core::GoHomeDove* _goHomeDove = nullptr;
  player::MovementController* _movement = nullptr;
  bool _isEnable = true;
  std::optional<float> _asked;  // so far from the island's middle
  float _lake = 0;              // metres around its middle where the water leads nowhere
  FIELDS(ExitFromScene, _isEnable, _lake)
};

}  // namespace game::world
