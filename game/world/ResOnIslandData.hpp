// What plants and stones yield, how many blows that takes, and which of them grow back on each island.
#pragma once

#include <string>
#include <vector>

#include "game/core/Index.hpp"
#include "game/core/RecordNames.hpp"
#include "game/world/DropContainers.hpp"

namespace game::world {

struct DropsInRes {
  core::ItemName Item;
  int Min = 1, Max = 1;
  int Probality = 1;  // weight against the other drops
  FIELDS(DropsInRes, Item, Min, Max, Probality)
};

struct Res {
  std::string Type;  // also the name of its template
  int HitsForTake = 1;
  int SummaryResForTake = 1;  // how often the thing yields something until nothing is left
  std::string Tools;          // the needed tool, such as "Axe"; "": bare hands
  std::vector<DropsInRes> Drops;
  FIELDS(Res, Type, HitsForTake, SummaryResForTake, Tools, Drops)

  DropContainers::ItemWithQuantity GetRandomRes() const;
  items::ThingUse Tool() const;  // `None` for bare hands
};

class ResOnIslandData {
 public:
  // For an unknown type or island the log has a line.
  const Res* Get(const std::string& type) const;  // null if unknown
  const std::vector<Res>& All() const { return _resources; }
  /// The plants and stones of an island, in the order in which they take their places.
  std::vector<const Res*> GetResForIsland(const core::Index& island) const;
  /// The items that the window of a journey shows for an island.
  std::vector<std::string> GetShowInWindowResForIsland(const core::Index& island) const;

 private:
  struct ResOnIslandModel {
    int Island = 0;
    std::vector<core::ItemName> ShowItems;
    std::vector<std::string> Resources;
    FIELDS(ResOnIslandModel, Island, ShowItems, Resources)
  };
  const ResOnIslandModel* Find(const core::Index& island) const;

  std::vector<Res> _resources;
  std::vector<ResOnIslandModel> _islands;
  FIELDS(ResOnIslandData, _resources, _islands)
};

}  // namespace game::world
