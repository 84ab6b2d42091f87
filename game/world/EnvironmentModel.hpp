// What an island's template says about its places. `IslandPoints` is on its root, one `EnvironmentModel` on
// the root or below it:
//   "IslandPoints": {"PlayerSpawn": "Spawn", "View": "Look"},
//   "EnvironmentModel": {"_placesForEnemy": ["Enemies/0", "Enemies/1"], "_placesForTrash": ["Trash/0"]}
// Places are empty objects. Boxes and enemies look in the direction in which their place looks.
#pragma once

#include "engine/scene/Object.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::terrain {
struct Places;
}

namespace game::world {

class IslandPoints : public engine::Component {
 public:
  engine::Ref<engine::Object> PlayerSpawn;  // where the player comes ashore
  engine::Ref<engine::Object> View;         // what the player looks at on arrival; may be none
  FIELDS(IslandPoints, PlayerSpawn, View)
};

/// For a place that doesn't exist the getters return the component's own object.
class EnvironmentModel : public engine::Component {
 public:
  using Places = std::vector<engine::Ref<engine::Object>>;

  engine::Object& GetPlaceForEnemy(int place) const { return Get(_placesForEnemy, place); }
  engine::Object& GetPlaceForTrash(int place) const { return Get(_placesForTrash, place); }
  engine::Object& GetPlaceForResources(int place) const { return Get(_placesForResources, place); }
  engine::Object& GetPlaceForResOnIsland(int place) const { return Get(_resOnIslandPlaces, place); }
  int GetMaxEnemyPlaces() const { return static_cast<int>(_placesForEnemy.size()); }
  int GetMaxTrashPlaces() const { return static_cast<int>(_placesForTrash.size()); }
  int GetMaxResourcesPlaces() const { return static_cast<int>(_placesForResources.size()); }
  int GetMaxResOnIslandPlaces() const { return static_cast<int>(_resOnIslandPlaces.size()); }
  const Places& GetPlacesForTrees() const { return _placesForTrees; }
  const std::vector<engine::Ref<DropContainerComponent>>& GetMyDropContainers() const {
    return _myDropContainers;
  }

 private:
  friend struct terrain::Places;
  engine::Object& Get(const Places& places, int place) const {
    const bool isKnown = place >= 0 && place < static_cast<int>(places.size()) && places[place];
    return isKnown ? *places[place] : Owner();
  }

  Places _placesForEnemy, _placesForTrash;
  Places _placesForResources;                                          // nothing uses them yet
  std::vector<engine::Ref<DropContainerComponent>> _myDropContainers;  // boxes that stand in the template
  Places _resOnIslandPlaces;                                           // of ore and plants that grow back
  Places _placesForTrees;
  FIELDS(EnvironmentModel, _placesForEnemy, _placesForTrash, _placesForResources, _myDropContainers,
         _resOnIslandPlaces, _placesForTrees)
};

/// A place for a box. One place of each `SpawingGroup` is used. Saves know a place by its index, so an island
/// has to keep the order of its places.
class IslandDropComponent : public engine::Component {
 public:
  int SpawingGroup = 0;
  FIELDS(IslandDropComponent, SpawingGroup)
};

}  // namespace game::world
