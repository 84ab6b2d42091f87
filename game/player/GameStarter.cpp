#include "game/player/GameStarter.hpp"

#include "game/core/SaveSwitches.hpp"

namespace game::hud {
class HudPanelManager;
}

namespace game::player {

void GameStarter::Initialize() {
  if (!_saveGame.Load()) return;
  _characteristics.Load();
  _effects.Load();
  InitializeHud();
}

void GameStarter::InitializeHud() {
  _windows.Window<hud::HudPanelManager>().Fire();
  const bool isOnDove = core::SaveSwitches::SandboxEnabled || _playerPosition.IsPlayerOnDove();
  using enum bundles::StartLoadingCondition;
  _openMap.Fire(isOnDove ? GameStartOnDove : GameStartOnIsland);
}

}  // namespace game::player
