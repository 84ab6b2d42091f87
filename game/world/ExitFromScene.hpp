#pragma once

#include "engine/physics/Collider.hpp"
#include "game/core/StorySignals.hpp"
#include "game/player/MovementController.hpp"

namespace game::world {

/// The water around an island. Asks players who enter the water whether to go home, and asks again only after
/// they have been ashore or much farther out. Players who walk in backwards, maybe away from a beast, are
/// asked as soon as they turn to the sea.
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
  std::optional<float> _asked;  // how far from the island's middle the player was asked
  float _lake = 0;              // radius of a lake in the middle, where nobody is asked
  FIELDS(ExitFromScene, _isEnable, _lake)
};

}  // namespace game::world
