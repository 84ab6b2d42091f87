#pragma once

#include "game/player/Characteristics.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::map {

class EnergyDistributor {
 public:
  /// Takes energy from the player. If they have too little, offers more instead and returns false.
  bool SpendEnergy(int value);

 private:
  player::ICharacteristicManager& _characteristics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::map
