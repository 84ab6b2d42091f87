// Boxes that stand on the dove and keep what is in them.
#pragma once

#include <functional>

#include "engine/base/Log.hpp"
#include "game/construction/NewBuildData.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::world {

class DropContainersOnDoveManager {
 public:
  /// Fills a box that was just built, or gives it back what it held.
  void Create(DropContainerComponent&, engine::Object&, const construction::NewBuildValue&) {
    engine::NotBuilt("boxes on the dove");
  }
};

class DublonChestWindowStarter {
 public:
  /// Shows what the chest will hold; the action is for its start button.
  void OpenFake(const std::string&, std::function<void()>) { engine::NotBuilt("the window of sea chests"); }
};

}  // namespace game::world
