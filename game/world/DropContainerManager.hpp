// Everything that can be looted, and the one that the player has open.
#pragma once

#include <memory>

#include "engine/base/Log.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/items/Storage.hpp"

namespace game::world {

enum class TypeDropContainers {
  Standart,
  Close,  // locked
  ArmyBox,
  Main,
  Enemy,
  Record1,
  Record2,
  DublonChest,
  BlackHole,  // takes and never gives
  Additional
};
NAMES(TypeDropContainers, Standart, Close, ArmyBox, Main, Enemy, Record1, Record2, DublonChest, BlackHole,
      Additional)

struct Container {
  using StorageRef = std::shared_ptr<items::IStorage>;

  /// A second compartment, opened for a price.
  struct DoubleBottom {
    StorageRef ItemsDoubleBottom;
    std::string ItemToOpen;
    int ItemToOpenCount = 0;  // 0: there is nothing to open
    bool IsDoubleBottomOpen = false;
    int DoubleBottomVideoShown = 0;  // films watched for it so far
  };

  std::string Uid, Name, Icon;
  TypeDropContainers TypeDropContainer = TypeDropContainers::Standart;
  bool IsDoubled = true;  // the loot can still be doubled
  StorageRef ItemsToDrop;
  std::optional<DoubleBottom> AddDrop;
};

class DropContainerManager {
 public:
  /// Tells its owner what it holds now.
  void SaveCurrentContainer() {
    if (Current) _closeDropContainer.Fire(_currentGameobject, *Current);
  }
  /// An ordinary one from now on.
  void Break(Container& container) {
    container.TypeDropContainer = TypeDropContainers::Standart;
    container.IsDoubled = false;
  }
  void Destroy(Container&) { engine::NotBuilt("things that go when they are looted"); }

  std::shared_ptr<Container> Current;

 private:
  core::CloseDropContainer& _closeDropContainer = engine::Bound();
  engine::Ref<engine::Object> _currentGameobject;
};

}  // namespace game::world
