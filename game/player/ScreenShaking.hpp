// Shakes the view, and lets a phone vibrate, when something is hit. The animator of the player's camera has
// the movements.
#pragma once

#include "engine/scene/Animator.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/startup/GameSettings.hpp"

namespace game::player {

/// Shakes the view whenever this component is switched on, as a part of an explosion or a shot.
class ScreenShaking : public engine::Component {
  void OnEnabled() override;

  std::string _how = "Boom";  // a trigger of the camera's animator
  FIELDS(ScreenShaking, _how)
};

/// A component of the player's camera, which trembles when the dove or the player is hit. Nobody feels from
/// afar what happens to the dove.
class CameraShaker : public engine::Component {
 public:
  void Inject(const startup::GameSettings* settings, core::Damage* damage);

  void Blow();
  /// Trembles while something gnaws at the dove.
  void Shake(bool isShaken);

 private:
  void OnDamage(bool isHit, std::string, int amount);
  engine::Animator& Animator() const;
  bool IsNear() const;
  void Vibrate();
  void Rumble();  // called again and again while the dove is gnawed at

  const startup::GameSettings* _settings = nullptr;
  FIELDS(CameraShaker)
  OPERATIONS(CameraShaker, Vibrate, Rumble)
};

}  // namespace game::player
