#pragma once

#include "game/hud/SceneMarkerSystem.hpp"
#include "game/world/ContainersSaver.hpp"
#include "game/world/DestroyTimeStorage.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::story {

/// The boxes of the bunker that the player is in. They stay as they were left, until all are filled anew.
class BunkerDropContainers {
 public:
  using Component = engine::Ref<world::DropContainerComponent>;

  BunkerDropContainers();

  /// Fills these boxes. Those that the template hides come only if `Reveal` has shown them before.
  void Create(const std::string& uid, const std::vector<Component>& components);
  /// Shows a box that was hidden so far. It is there from now on.
  void Reveal(world::DropContainerComponent& box);
  /// Stores the box as it is left now.
  void SaveContainer(engine::Object* object, world::Container& box);
  void RemoveContainers();

 private:
  void Add(world::DropContainerComponent& box, world::DropContainersForIsland record);
  void Mark(world::DropContainerComponent& box);
  void OnWriting();
  void Save();

  world::ContainersSaver& _containersSaver = engine::Bound();
  world::DestroyTimeStorage& _destroyTimeStorage = engine::Bound();
  world::DropContainerManager& _dropContainerManager = engine::Bound();
  hud::SceneMarkerSystem& _sceneMarkerSystem = engine::Bound();
  core::OnPickupDropContainer& _onPickup = engine::Bound();

  std::string _currentBunker;
  std::vector<Component> _objects;  // one for each record
  world::ContainersSaver::Boxes _records;
};

}  // namespace game::story
