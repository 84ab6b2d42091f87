#include "game/world/IslandTables.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"

namespace game::world {
namespace {

/// Draws one element of the list by its weight. Returns the list's end when no weight is above 0.
template <class List, class Weight>
auto Draw(const List& list, Weight weight) {
  int sum = 0;
  for (const auto& each : list) sum += std::max(0, each.*weight);
  int drawn = sum > 0 ? engine::Chance().Int(0, sum) : INT32_MAX;
  return std::ranges::find_if(list,
                              [&](const auto& each) { return (drawn -= std::max(0, each.*weight)) < 0; });
}

template <class List>
auto* Find(const List& list, const core::Index& island) {
  const auto row = std::ranges::find_if(list, [&](const auto& each) { return each.Island == island.Island; });
  return row == list.end() ? nullptr : &*row;
}

}  // namespace

const IslandRow& Islands::Get(const core::Index& island) const {
  static const IslandRow kNothing;
  if (const IslandRow* const row = Find(_islands, island)) return *row;
  engine::LogError("the table of islands has no row for island " + island.GetUid());
  return kNothing;
}

std::vector<enemies::EnemyIndex> EnemiesOnIslands::GetEnemies(const core::Index& island) const {
  std::vector<enemies::EnemyIndex> drawn;
  const EnemiesOnIsland* const row = Find(_eoi, island);
  if (!row) {
    engine::LogError("[EnemiesOnIslands] can't find island with index = " + island.GetUid());
    return drawn;
  }
  std::vector<EnemyOnIsland> kinds = row->Enemies;
  for (int left = core::Range{row->Min, row->Max}.Random(); left > 0; --left) {
    const auto kind = Draw(kinds, &EnemyOnIsland::Chance);
    if (kind == kinds.end()) break;
    const int count = core::Range{kind->Min, kind->Max}.Random();
    drawn.insert(drawn.end(), std::max(0, count), {.Uid = kind->Uid, .Level = kind->Level});
    kinds.erase(kind);
  }
  return drawn;
}

std::vector<enemies::EnemyIndex> EnemiesOnIslands::GetKinds(const core::Index& island) const {
  std::vector<enemies::EnemyIndex> kinds;
  if (const EnemiesOnIsland* const row = Find(_eoi, island))
    for (const EnemyOnIsland& kind : row->Enemies) kinds.push_back({.Uid = kind.Uid, .Level = kind.Level});
  return kinds;
}

auto IslandDropData::Get(const core::Index& island) const -> const IslandDropModel& {
  static const IslandDropModel kNothing;
  if (const IslandDropModel* const row = Find(_list, island)) return *row;
  engine::LogError("the table of island loot has no row for island " + island.GetUid() +
                   ", which gets that of the first");
  return _list.empty() ? kNothing : _list.front();
}

int IslandDropData::GetMaxResByType(const core::Index& island, const std::string& type) const {
  const auto& all = Get(island).Res;
  const auto found = std::ranges::find(all, type, &EnvieronmentRes::ResType);
  if (found != all.end()) return found->ResAmount;
  engine::LogError("the table of island loot has no " + type + " for island " + island.GetUid());
  return all.empty() ? 0 : all.front().ResAmount;
}

std::vector<TrashForIsland> Trashes::Scatter(int places) const {
  std::vector<TrashForIsland> trash;
  for (int attempt = 0; attempt < 3 * places && static_cast<int>(trash.size()) < places; ++attempt) {
    const auto piece = Draw(_trashes, &Trash::Probability);
    const int place = engine::Chance().Int(0, places);
    if (piece != _trashes.end() && std::ranges::find(trash, place, &TrashForIsland::Place) == trash.end())
      trash.push_back({piece->Uid, place});
  }
  return trash;
}

}  // namespace game::world
