#include "game/map/IslandUnlocks.hpp"

#include <algorithm>

#include "game/map/MapPointToString.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/world/IslandCheckConditions.hpp"
#include "game/world/IslandTables.hpp"

namespace game::map {

IslandUnlocks::IslandUnlocks() = default;

auto IslandUnlocks::GetNames() const -> Names {
  Names told;
  const int level = _experience.PlayerLevel();
  int nextLevel = 0;
  for (const ModelIsland& island : _islandsSystem.Islands()) {
    const world::IslandRow& row = _islands.Get(island.Island());
    if (!island.IsKnown(_story) || row.IsSoon || !row.NeedQuest.empty()) continue;
    const std::string name = _names.ToString({island.Point, island.Id});
    std::vector<std::string> needs;
    if (row.NeedPlayerLevel > level)
      needs.push_back(_localization.GetText("LevelUp.Level", row.NeedPlayerLevel));
    for (const world::Requirement& item : row.Requirements)
      if (!_conditions.Check(item.Uid)) needs.push_back(_localization.Get(item.Uid + ".Name"));
    if (needs.empty()) {
      told.Open.push_back(name);
      continue;
    }
    const int opensAt = std::max(level, row.NeedPlayerLevel);
    if (told.Next.empty() || opensAt < nextLevel) {
      nextLevel = opensAt;
      told.Next.clear();
      told.Needs = needs;
    }
    if (opensAt == nextLevel && needs == told.Needs) told.Next.push_back(name);
  }
  return told;
}

}  // namespace game::map
