// One island of the game scene, with the enemies and the trash that chance has given it this time.
#pragma once

#include <glm/vec3.hpp>
#include <optional>

#include "game/core/Index.hpp"
#include "game/enemies/EnemyModels.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/world/DropContainers.hpp"

namespace game::world {

/// The kinds of islands. Each kind has one template and one name.
enum class IslandTypes {
  Sandbank,
  Container,
  Sandbank2,
  Sandbank3,
  Sandbank4,
  Sandbank5,
  Sandbank6,
  Sandbank7,
  Sandbank8,
  Sandbank9,
  Container2,
  Container3,
  Sandbank10,
  ArmyTents,
  LightHouse,
  StockHouse,
  Hangar,
  Village,
  Bunker,
  Tutorial,
  Plane,
  BigBunker,
  RadioTower,
  Submarine,
  CrashPlane,
  Lake
};
NAMES(IslandTypes, Sandbank, Container, Sandbank2, Sandbank3, Sandbank4, Sandbank5, Sandbank6, Sandbank7,
      Sandbank8, Sandbank9, Container2, Container3, Sandbank10, ArmyTents, LightHouse, StockHouse, Hangar,
      Village, Bunker, Tutorial, Plane, BigBunker, RadioTower, Submarine, CrashPlane, Lake)

struct TrashForIsland {
  std::string Uid;  // its template
  int Place = 0;    // index of one of the island's places for trash
};

/// A box of an island or a bunker, as it is kept between two visits.
struct DropContainersForIsland {
  std::string Container;  // its row in the table "loot"; "useful" has what the next workshop takes
  int Place = -1;         // index of the box's place on the island; -1 until drawn
  int PrefabIndex = -1;   // index of its template in the row; -1 until drawn
  std::optional<std::vector<items::ItemForAdd>> Items;  // none: new loot is due
  TypeDropContainers Type = TypeDropContainers::Standart;
  bool IsDoubled = true;
  std::optional<std::vector<items::ItemForAdd>> ItemsDoubleBottom;
  bool IsDoubleBottomOpen = false;
  int VideoShown = 0;  // films watched for the double bottom
  /// What the player keeps in the box, also when the box is filled anew.
  std::vector<items::ItemForAdd> Own;
  FIELDS(DropContainersForIsland, Container, Place, PrefabIndex, Items, Type, IsDoubled, ItemsDoubleBottom,
         IsDoubleBottomOpen, VideoShown, Own)
};

struct IslandModel {
  core::Index Index;
  std::string Id;  // "Island" and the id of its object
  IslandTypes IslandType = IslandTypes::Sandbank;
  glm::vec3 Position{0};
  std::vector<enemies::EnemyIndex> Enemies;  // those that are alive
  std::vector<DropContainersForIsland> Containers;
  std::vector<TrashForIsland> Trash;
};

}  // namespace game::world
