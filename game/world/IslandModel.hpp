// One island of the game scene as it was drawn this time: what lives on it and what lies about.
#pragma once

#include <glm/vec3.hpp>
#include <optional>

#include "game/core/Index.hpp"
#include "game/enemies/EnemyModels.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/world/DropContainers.hpp"

namespace game::world {

/// What an island is. Each has one template and one name.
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
  int Place = 0;    // of the island's places for trash
};

/// A box of an island or a bunker, as it is kept between two visits.
struct DropContainersForIsland {
  std::string Container;  // whose loot it holds; "useful" has what the next workshop lacks
  int Place = -1;         // of the island's places for boxes; -1 until it has one
  int PrefabIndex = -1;   // which of the looks that its row names; -1 until it is drawn
  std::optional<std::vector<items::ItemForAdd>> Items;  // none before the first visit
  TypeDropContainers Type = TypeDropContainers::Standart;
  bool IsDoubled = true;
  std::optional<std::vector<items::ItemForAdd>> ItemsDoubleBottom;
  bool IsDoubleBottomOpen = false;
  int VideoShown = 0;  // films watched for the double bottom
  /// What the player keeps in it. It stays when the box is filled anew.
  std::vector<items::ItemForAdd> Own;
  FIELDS(DropContainersForIsland, Container, Place, PrefabIndex, Items, Type, IsDoubled, ItemsDoubleBottom,
         IsDoubleBottomOpen, VideoShown, Own)
};

struct IslandModel {
  core::Index Index;
  std::string Id;  // "Island" and the number of its object
  IslandTypes IslandType = IslandTypes::Sandbank;
  glm::vec3 Position{0};
  std::vector<enemies::EnemyIndex> Enemies;  // the living
  std::vector<DropContainersForIsland> Containers;
  std::vector<TrashForIsland> Trash;
};

}  // namespace game::world
