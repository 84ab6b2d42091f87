// Begins the game scene, before any other of its services is initialized.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/container/Bound.hpp"
#include "game/bundles/OpenMap.hpp"
#include "game/player/EffectsManager.hpp"
#include "game/save/SaveGameManager.hpp"

namespace game::player {

class GameStarter : public engine::IInitializable {
 public:
  /// The game could not begin. The main menu came instead, and has yet to tell the player.
  static inline engine::Lasting<bool> HasFailed{false};

  void Initialize() override;

 private:
  void Begin();
  void InitializeHud();

  map::PlayerPositionManager& _playerPosition = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ICharacteristicManager& _characteristics = engine::Bound();
  save::SaveGameManager& _saveGame = engine::Bound();
  bundles::OpenMap& _openMap = engine::Bound();
  EffectsManager& _effects = engine::Bound();
  core::LevelManager& _levels = engine::Bound();
};

}  // namespace game::player
