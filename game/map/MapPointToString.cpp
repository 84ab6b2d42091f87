#include "game/map/MapPointToString.hpp"

#include "game/core/Lessons.hpp"
#include "game/core/QuestNames.hpp"
#include "game/quests/QuestManager.hpp"

namespace game::map {

MapPointToString::MapPointToString() = default;

bool MapPointToString::IsSilent(int dove) const {
  return dove == kSilentDove.Id && (!core::Lessons::TutorialDone || _quests.Has("PreEndTutorial"_quest));
}

std::string MapPointToString::ToString(const core::MapPoint& point) const {
  if (point.Type == core::MapPointType::PlayerAnchor)
    return _localization.Get("Anchors." + std::to_string(point.Id));
  if (point.Type == core::MapPointType::EnemyAnchor) {
    if (IsSilent(point.Id)) return _localization.Get("EnemyDove.Silent");
    const MultiBot* const bot = _multiBotGenerator.Find(point.Id);
    return _localization.Get("EnemyDove.Discription") + (bot ? " '" + bot->Name + "'" : "");
  }
  const world::IslandTypes type = _islandsSystem.GetModelIsland({1, point.Id}).Type;
  return _localization.Get("Islands." + std::string(engine::NameOf(type)));
}

}  // namespace game::map
