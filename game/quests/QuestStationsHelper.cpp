#include "game/quests/QuestStationsHelper.hpp"

#include "game/core/QuestNames.hpp"
#include "game/quests/QuestManager.hpp"

namespace game::quests {

std::optional<stations::StationRecipe> QuestStationsHelper::GetFreeRecipe(
    const std::string& station, const stations::StationRecipe& recipe) const {
  const bool isFree = station == "Campfire" && recipe.Uid == "FishFried1" &&
                      _questManager.IsActualQuest("EventQuest.Campfire"_quest) && !_sped.contains(station) &&
                      _statistics.Get("Campfire.Take.FishFried") == 0;
  if (!isFree) return std::nullopt;
  stations::StationRecipe free = recipe.Clone();
  for (core::Ingredient& ingredient : free.Consume) ingredient.Amount = 0;
  return free;
}

}  // namespace game::quests
