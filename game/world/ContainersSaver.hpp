// The boxes of islands and bunkers as the player left them, by the island's uid ("1.3") or the bunker's.
#pragma once

#include "game/core/DataService.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/IslandModel.hpp"

namespace game::world {

/// Fires with the uid when all boxes of an island or bunker are filled anew.
struct PlaceRefilled : engine::Signal<const std::string&> {};

class ContainersSaver {
 public:
  using Box = DropContainersForIsland;
  using Boxes = std::vector<Box>;

  /// Gives `object` the contents in `record`, or new loot if there are none, and updates the record.
  ContainerRef Fill(engine::Object& object, Box& record);
  static void Keep(Box& record, const Container& contents);

  /// The name under which the boxes that stand in an island's template are kept.
  static std::string StandingOn(const std::string& island) { return island + ".standing"; }

  void Store(const std::string& place, const Boxes& boxes);  // goes to the disk with the next save
  void Save(const std::string& place, const Boxes& boxes);
  /// Empty before the first visit, and after `Respawn` unless the player keeps something in a box.
  Boxes Load(const std::string& place) const;
  /// Forgets the loot, so that the boxes are filled anew. What the player keeps in them stays.
  void Respawn(const std::string& place);

 private:
  static std::string KeyOf(const std::string& place) { return "island.contaners.now.saving" + place; }

  core::IDataService& _dataService = engine::Bound();
  DropContainerManager& _dropContainerManager = engine::Bound();
  PlaceRefilled& _refilled = engine::Bound();
};

}  // namespace game::world
