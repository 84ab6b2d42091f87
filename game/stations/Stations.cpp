#include "game/stations/Stations.hpp"

#include <algorithm>

#include "engine/scene/Asset.hpp"

namespace game::stations {

std::string Stations::GetStationWithResult(const std::string& itemUid) const {
  const auto found = std::find_if(Recipes.begin(), Recipes.end(), [&](const Row& recipe) {
    return !recipe.Result.empty() && recipe.Result.front().Thing.Is(itemUid);
  });
  return found == Recipes.end() ? "" : found->Station;
}

void Stations::AfterLoad() {
  const auto& items = engine::Asset<items::Items>("Items");
  std::erase_if(Recipes, [&](Row& recipe) {
    const std::string row = "tables/station-recipes.tsv: " + recipe.Uid;
    bool isKnown = items.Expect(recipe.Station, row);
    for (auto* const ingredients : {&recipe.Consume, &recipe.Result})
      for (core::Ingredient& ingredient : *ingredients) isKnown &= items.Find(ingredient, row);
    return !isKnown;
  });
}

}  // namespace game::stations
