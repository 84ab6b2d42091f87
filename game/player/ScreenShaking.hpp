// Blows that the player feels: the view trembles, and a phone in the hand with it. How they feel is authored
// with the animator of the player's eyes.
#pragma once

#include "engine/scene/Animator.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/startup/GameSettings.hpp"

namespace game::player {

/// Shakes the view whenever it is switched on, as a part of an explosion or a shot.
class ScreenShaking : public engine::Component {
  void OnEnabled() override;

  std::string _how = "Boom";  // a trigger of the eyes' animator
  FIELDS(ScreenShaking, _how)
};

/// Stands on the player's camera, which trembles when the dove or the player is hit. Nobody feels from afar
/// what happens to the dove.
class DoveTremor : public engine::Component {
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
  void Rumble();  // again and again while it is gnawed at

  const startup::GameSettings* _settings = nullptr;
  FIELDS(DoveTremor)
  OPERATIONS(DoveTremor, Vibrate, Rumble)
};

}  // namespace game::player
