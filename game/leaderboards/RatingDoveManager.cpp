#include "game/leaderboards/RatingDoveManager.hpp"

namespace game::leaderboards {

RatingDoveManager::RatingDoveManager() {
  constexpr int kStartFloors = 9;
  _startScore = kStartFloors * RatingOf("ThatchFoundation");
}

int RatingDoveManager::RatingOf(const std::string& construction) const {
  const items::Recipe* const recipe = _items.GetRecipeWithResultItem(construction);
  return recipe ? recipe->Rating : 0;
}

int RatingDoveManager::GetRatingForBuildings() const {
  const construction::NewBuildings all = _dove.GetAll();
  if (all.empty()) return 0;
  int rating = -_startScore;
  for (const construction::NewBuildFullValue& each : all) rating += RatingOf(each.Value->Uid);
  return rating;
}

}  // namespace game::leaderboards
