#pragma once

#include "game/hud/SceneMarkerSystem.hpp"
#include "game/world/ContainersSaver.hpp"
#include "game/world/DestroyTimeStorage.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::story {

/// The boxes of the bunker that the player is in. They stay as he has left them, until all are filled anew.
class BunkerDropContainers {
 public:
  using Component = engine::Ref<world::DropContainerComponent>;

  BunkerDropContainers();

  /// Fills the boxes. Leaves out boxes that the template hides, unless `Reveal` has shown them before.
  void Create(const std::string& uid, const std::vector<Component>& components);
  /// Shows a box that the template hides, now and at later visits.
  void Reveal(world::DropContainerComponent& box);
  /// Stores what the box holds now.
  void SaveContainer(engine::Object* object, world::Container& box);
  void RemoveContainers();

 private:
  void Add(world::DropContainerComponent& box, world::DropContainersForIsland record);
  void Mark(world::DropContainerComponent& box);
  void OnBeforeGameSave();
  void Save();

  world::ContainersSaver& _containersSaver = engine::Bound();
  world::DestroyTimeStorage& _destroyTimeStorage = engine::Bound();
  world::DropContainerManager& _dropContainerManager = engine::Bound();
  hud::SceneMarkerSystem& _sceneMarkerSystem = engine::Bound();
  core::OnPickupDropContainer& _onPickup = engine::Bound();

  std::string _currentBunker;
  std::vector<Component> _objects;  // the box of each record
  world::ContainersSaver::Boxes _records;
};

}  // namespace game::story
