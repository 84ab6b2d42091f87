// Boxes that stand on the dove and keep what is in them.
#pragma once

#include <functional>

#include "engine/base/Log.hpp"
#include "game/construction/NewBuildData.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::world {

struct DropOnDoveValue {
  std::string Unique;  // of the construction
  std::string Uid;     // of what it holds
};

class DropContainersOnDoveManager {
 public:
  /// One listener is told of emptied ones that go.
  void ListenOnDestroyContainer(std::function<void(const DropOnDoveValue&)> onDestroy) {
    _onDestroy = std::move(onDestroy);
  }
  /// Fills a box that was just built, or gives it back what it held.
  void Create(DropContainerComponent&, engine::Object&, const construction::NewBuildValue&) {
    engine::NotBuilt("boxes on the dove");
  }

 private:
  std::function<void(const DropOnDoveValue&)> _onDestroy;
};

class DublonChestWindowStarter {
 public:
  /// Shows what the chest will hold; the action is for its start button.
  /// Shows how long the chest still takes; a full one is opened by the action.
  void Open(engine::Object& /*chest*/, const std::string& /*uid*/, std::function<void(engine::Object&)>) {
    engine::NotBuilt("the window of sea chests");
  }
  void OpenFake(const std::string&, std::function<void()>) { engine::NotBuilt("the window of sea chests"); }
};

}  // namespace game::world
