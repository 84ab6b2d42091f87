// Fires warm the player who stands near by.
#pragma once

#include "game/core/PlayerSignals.hpp"
#include "game/player/Movement.hpp"

namespace game::player {

/// A component of flames. Several fires warm no more than one.
class HeatSource : public engine::Component {
 public:
  void Inject(Movement* player, core::CharacteristicChanged* changed) {
    _player = player;
    _changed = changed;
  }

 private:
  void OnFrame() override;
  void OnDisabled() override { Warm(false); }
  void Warm(bool on);

  engine::Ref<Movement> _player;  // none while the fire is only the preview of a building
  core::CharacteristicChanged* _changed = nullptr;
  bool _isWarming = false;
  FIELDS(HeatSource)
};

}  // namespace game::player
