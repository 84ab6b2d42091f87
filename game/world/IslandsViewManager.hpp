#pragma once

#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/map/PlayerPositionManager.hpp"

namespace game::world {

/// The home dove is there while the player is on it, and in the sandbox always.
class IslandsViewManager : public engine::IInitializable {
 public:
  IslandsViewManager() { _state->Update.Listen(this, &IslandsViewManager::ChangePlayerPosition); }
  void Initialize() override { ChangePlayerPosition(_playerPositionManager.GetState()); }

 private:
  void ChangePlayerPosition(core::PositionType position) {
    const bool onIsland = position != core::PositionType::Anchor;
    if (std::exchange(_onIsland, onIsland) != onIsland)
      _dove.Show(!onIsland || core::SaveSwitches::SandboxEnabled);
  }

  map::PlayerPositionManager& _playerPositionManager = engine::Bound();
  construction::NewBuildProxyBuilder& _dove = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _state = core::kPlayerPosition.Read();
  bool _onIsland = false;
};

}  // namespace game::world
