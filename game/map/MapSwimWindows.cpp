#include "game/map/MapSwimWindows.hpp"

#include "game/map/IslandNeeds.hpp"
#include "game/map/SwimDove.hpp"
#include "game/map/SwimProhibition.hpp"
#include "game/map/SwimWindows.hpp"

namespace game::map {

using core::MapPoint, core::MapPointType;

void MapSwimWindows::OpenWindow(PathOwner owner, const MapPoint& start, const MapPoint& goal,
                                const OnSwim& onSwim) {
  const auto sail = [this, owner, start, goal, onSwim](bool isSpeedUp) {
    _createPath.Fire(owner, start, goal, isSpeedUp);
    if (onSwim) onSwim(isSpeedUp);
  };
  if (goal.Type == MapPointType::PlayerAnchor && start.Type == goal.Type) return sail(false);

  const PathInfo info = _pathInformer.GetInfo(owner, start, goal);
  const MapWindowValue journey{.Energy = info.EnergyForSpeedUp,
                               .AccelerationTime = info.SpeedUpSecond,
                               .GoTime = info.PathSecond,
                               .OnSwim = sail};
  if (goal.Type == MapPointType::EnemyAnchor) return OpenDove(goal.Id, journey);
  if (goal.Type == MapPointType::PlayerAnchor)
    return _windows.Window<SwimHomeDoveManager, MapWindowValue>().Fire(journey);
  OpenIsland({1, goal.Id}, journey,
             [this, owner, onSwim] { OpenWindow(owner, _position.PlayerPosition().Dove.Point, onSwim); });
}

void MapSwimWindows::OpenIsland(const core::Index& island, const MapWindowValue& journey,
                                const ui::Action& onHome) {
  const auto& requirements = _islands.Get(island).Requirements;
  if (!requirements.empty() && !_conditions.Check(requirements.front().Uid))
    return _windows.Window<SwimProhibitionWindowManager, SwimProhibitionWindowValue>().Fire(
        {.IslandIndex = island, .Item = requirements.front().Uid, .SwimOnDove = onHome});
  _windows.Window<SwimIslandManager, SwimIslandValue>().Fire({journey, island});
  TellWhatIsMissing(island.Island);
}

void MapSwimWindows::TellWhatIsMissing(int island) {
  const std::vector<story::RequiredItem> required = _requiredItems.For(island);
  if (!std::ranges::all_of(required, &story::RequiredItem::IsComplete))
    _windows.Window<RequestManager, std::vector<story::RequiredItem>>().Fire(required);
}

void MapSwimWindows::OpenDove(int enemyAnchor, const MapWindowValue& journey) {
  if (const MultiBot* const bot = _multiBotGenerator.Find(enemyAnchor))
    _windows.Window<SwimDoveManager, SwimDoveValue>().Fire({journey, *bot});
  else
    engine::LogError(engine::Format("[MapSwimWindows] Can't find bot in EnemyAnchor.{0}", enemyAnchor));
}

}  // namespace game::map
