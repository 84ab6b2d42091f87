#include "game/player/GameStarter.hpp"

#include "engine/base/Log.hpp"

namespace game::hud {
class HudPanelManager;
}

namespace game::player {

/// Begins the game, or goes back to the main menu after an error: half a game would soon overwrite the save.
void GameStarter::Initialize() {
  try {
    Begin();
  } catch (const std::exception& error) {
    engine::LogException("the game can't begin", error);
    HasFailed = true;
    _levels.LoadScene("Map");
  }
}

void GameStarter::Begin() {
  if (!_saveGame.Load()) return;
  _characteristics.Load();
  _effects.Load();
  InitializeHud();
}

void GameStarter::InitializeHud() {
  _windows.Window<hud::HudPanelManager>().Fire();
  using enum bundles::StartLoadingCondition;
  _openMap.Fire(_playerPosition.IsPlayerOnDove() ? GameStartOnDove : GameStartOnIsland);
}

}  // namespace game::player
