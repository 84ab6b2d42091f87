// An arrow in flight. It sticks for a moment in what it hits, except in water, and in stations other than
// targets.
#pragma once

#include "game/core/PlayerSignals.hpp"
#include "game/player/Fx.hpp"

namespace game::player {

class Ammo : public engine::Component {
 public:
  static constexpr float kSpeed = 50;  // metres a second

  void Inject(core::LongrangeHit& longrangeHit, FxSpawner& fx);

  /// Flies off in the direction `way`, pulled down by gravity.
  void Fly(const glm::vec3& way);
  /// Flies to `point` and hits `enemy` there, whatever comes between.
  void FlyTo(engine::Object& enemy, const glm::vec3& point);

 private:
  void OnFrame() override;
  void Meet(engine::Object& thing, const glm::vec3& point);
  void StickIn(engine::Object& thing);

  core::LongrangeHit* _longrangeHit = nullptr;
  FxSpawner* _fxSpawner = nullptr;
  std::optional<glm::vec3> _velocity;  // of a flight without a target
};

}  // namespace game::player
