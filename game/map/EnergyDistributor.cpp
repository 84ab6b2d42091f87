#include "game/map/EnergyDistributor.hpp"

#include "game/map/AddEnergy.hpp"

namespace game::map {

bool EnergyDistributor::SpendEnergy(int value) {
  player::ICharacteristic* const energy = _characteristics.GetCharacteristic("Energy");
  if (!energy || energy->Value() < value) {
    _windows.Window<AddEnergyManager>().Fire();
    return false;
  }
  _characteristics.Change("Energy", {.Value = -value});
  if (energy->Value() < energy->Max()) _characteristics.Change("EnergyTimer", {.Value = -1});
  _characteristics.Save();
  return true;
}

}  // namespace game::map
