#include "game/world/IslandsFabric.hpp"

#include <glm/geometric.hpp>

namespace game::world {

engine::Owned<IslandManager> IslandsFabric::CreateIsland(const core::Index& island) {
  if (!_parent) _parent = engine::Object::Make("Islands");
  const IslandRow& row = _islands.Get(island);
  IslandModel model{.Index = island,
                    .IslandType = _islandsSystem.GetModelIsland(island).Type,
                    .Position = GetPosition(island),
                    .Enemies = _enemiesOnIslands.GetEnemies(island),
                    .Trash = _trashes.Scatter(row.MaxTrash)};
  if (static_cast<int>(model.Enemies.size()) > row.MaxEnemy) model.Enemies.resize(row.MaxEnemy);
  auto manager = _di.New<IslandManager>();
  manager->CreateIsland(std::move(model), *_parent);
  return manager;
}

glm::vec3 IslandsFabric::GetPosition(const core::Index& island) const {
  using enum core::MapPointType;
  const glm::vec2 way = _islandsSystem.GetCenter({Island, island.Island}) -
                        _islandsSystem.GetCenter({PlayerAnchor, _islandsSystem.GetAnchor(island)});
  if (way == glm::vec2(0)) return {0, 0, MAX_DISTANCE};
  const glm::vec2 place = glm::normalize(way) * MAX_DISTANCE;
  return {place.x, 0, place.y};
}

}  // namespace game::world
