#pragma once

#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/core/SharedValues.hpp"

namespace game::world {

/// Hides the home dove while the player is away from it.
class IslandsViewManager : public engine::IInitializable {
 public:
  IslandsViewManager() { _state->Update.Listen(this, &IslandsViewManager::ChangePlayerPosition); }
  void Initialize() override { ChangePlayerPosition(_state->Value()); }

 private:
  void ChangePlayerPosition(core::PositionType position) {
    const bool onIsland = position != core::PositionType::Anchor;
    if (std::exchange(_onIsland, onIsland) != onIsland) _dove.Show(!onIsland);
  }

  construction::NewBuildProxyBuilder& _dove = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _state = core::kPlayerPosition.Read();
  bool _onIsland = false;
};

}  // namespace game::world
