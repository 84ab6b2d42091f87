#pragma once

#include "engine/physics/Collider.hpp"
#include "game/player/MovementController.hpp"
#include "game/story/StorySignals.hpp"

namespace game::world {

/// The water around an island: who swims into it goes home. Who backs into it, maybe from a beast, is asked
/// when he turns to the sea.
class ExitFromScene : public engine::Component {
 public:
  void Inject(story::GoHomeDove& goHomeDove, player::MovementController& movement);
  void SetEnable(bool on) { _isEnable = on; }

 private:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerStay(engine::Collider& other) override;
  bool FacesLand(const engine::Object& player) const;

  story::GoHomeDove* _goHomeDove = nullptr;
  player::MovementController* _movement = nullptr;
  bool _isEnable = true;
  bool _isBackingIn = false;
  float _lake = 0;  // metres around its middle where the water leads nowhere
  FIELDS(ExitFromScene, _isEnable, _lake)
};

}  // namespace game::world
