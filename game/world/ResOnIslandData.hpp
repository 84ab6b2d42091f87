// What plants and stones yield, and how many blows that takes.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/world/DropContainers.hpp"

namespace game::world {

struct DropsInRes {
  std::string Item;
  int Min = 1, Max = 1;
  int Probality = 1;  // against the others
  FIELDS(DropsInRes, Item, Min, Max, Probality)
};

struct Res {
  std::string Type;
  int HitsForTake = 1;
  int SummaryResForTake = 1;  // yields until nothing is left
  std::string Tools;          // what it takes; none: bare hands
  std::vector<DropsInRes> Drops;
  FIELDS(Res, Type, HitsForTake, SummaryResForTake, Tools, Drops)

  DropContainers::ItemWithQuantity GetRandomRes() const;
};

struct ResOnIslandData {
  std::vector<Res> Environment;  // those that are no single island's
  FIELDS(ResOnIslandData, Environment)
};

}  // namespace game::world
