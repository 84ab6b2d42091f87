// The boxes of islands and bunkers as the player left them, by the island's uid ("1.3") or the bunker's.
#pragma once

#include "game/core/DataService.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/IslandModel.hpp"

namespace game::world {

/// All boxes of an island or bunker have come back.
struct PlaceRefilled : engine::Signal<const std::string&> {};

class ContainersSaver {
 public:
  using Box = DropContainersForIsland;
  using Boxes = std::vector<Box>;

  /// Gives an object the contents of a record, or new ones if it has none yet.
  ContainerRef Fill(engine::Object& object, Box& record);
  static void Keep(Box& record, const Container& contents);

  /// Where an island's own boxes are kept, which always stand at the same places.
  static std::string StandingOn(const std::string& island) { return island + ".standing"; }

  void Store(const std::string& place, const Boxes& boxes);  // goes to the disk with the next save
  void Save(const std::string& place, const Boxes& boxes);
  /// Empty when nobody has been there, or when everything has come back since.
  Boxes Load(const std::string& place) const;
  /// The next visitor finds them full, each with what the player keeps in it.
  void Respawn(const std::string& place);

 private:
  static std::string KeyOf(const std::string& place) { return "island.contaners.now.saving" + place; }

  core::IDataService& _dataService = engine::Bound();
  DropContainerManager& _dropContainerManager = engine::Bound();
  PlaceRefilled& _refilled = engine::Bound();
};

}  // namespace game::world
