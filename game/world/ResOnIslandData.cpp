#include "game/world/ResOnIslandData.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"

namespace game::world {

auto Res::GetRandomRes() const -> DropContainers::ItemWithQuantity {
  int sum = 0;
  for (const DropsInRes& drop : Drops) sum += drop.Probality;
  int drawn = engine::Chance().Int(0, sum + 1);
  for (const DropsInRes& drop : Drops) {
    drawn -= drop.Probality;
    if (drawn <= 0) return {drop.Item, engine::Chance().Int(drop.Min, drop.Max + 1)};
  }
  return {};
}

items::ThingUse Res::Tool() const {
  return engine::FromName<items::ThingUse>(Tools).value_or(items::ThingUse::None);
}

const Res* ResOnIslandData::Get(const std::string& type) const {
  const auto found = std::ranges::find(_resources, type, &Res::Type);
  if (found != _resources.end()) return &*found;
  engine::LogError("[ResOnIslandData] no resource is called '" + type + "'");
  return nullptr;
}

auto ResOnIslandData::Find(const core::Index& island) const -> const ResOnIslandModel* {
  const auto found = std::ranges::find(_islands, island.Island, &ResOnIslandModel::Island);
  if (found != _islands.end()) return &*found;
  engine::LogError("[ResOnIslandData] no row for island " + island.GetUid());
  return nullptr;
}

std::vector<const Res*> ResOnIslandData::GetResForIsland(const core::Index& island) const {
  std::vector<const Res*> resources;
  if (const ResOnIslandModel* const row = Find(island))
    for (const std::string& type : row->Resources)
      if (const Res* const resource = Get(type)) resources.push_back(resource);
  return resources;
}

std::vector<std::string> ResOnIslandData::GetShowInWindowResForIsland(const core::Index& island) const {
  const ResOnIslandModel* const row = Find(island);
  if (row && !row->ShowItems.empty()) return {row->ShowItems.begin(), row->ShowItems.end()};
  return {"Fern", "Reed", "Copper", "Sulfur"};
}

}  // namespace game::world
