// The game scene begins here, before any other of its services.
#pragma once

#include "game/bundles/OpenMap.hpp"
#include "game/player/EffectsManager.hpp"
#include "game/save/SaveGameManager.hpp"

namespace game::player {

class GameStarter : public engine::IInitializable {
 public:
  GameStarter(map::PlayerPositionManager& playerPosition, ui::WindowsController& windows,
              ICharacteristicManager& characteristics, save::SaveGameManager& saveGame,
              bundles::OpenMap& openMap, EffectsManager& effects)
      : _playerPosition(playerPosition),
        _windows(windows),
        _characteristics(characteristics),
        _saveGame(saveGame),
        _openMap(openMap),
        _effects(effects) {}

  void Initialize() override;

 private:
  void InitializeHud();

  map::PlayerPositionManager& _playerPosition;
  ui::WindowsController& _windows;
  ICharacteristicManager& _characteristics;
  save::SaveGameManager& _saveGame;
  bundles::OpenMap& _openMap;
  EffectsManager& _effects;
};

}  // namespace game::player
