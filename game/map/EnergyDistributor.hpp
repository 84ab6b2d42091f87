#pragma once

#include "game/player/Characteristics.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::map {

/// Pays with the energy of the map, or offers more of it.
class EnergyDistributor {
 public:
  bool SpendEnergy(int value);

 private:
  player::ICharacteristicManager& _characteristics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::map
