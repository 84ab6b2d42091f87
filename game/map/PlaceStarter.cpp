#include "game/map/PlaceStarter.hpp"

#include "engine/app/Script.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/map/MapComplexManager.hpp"

namespace game::map {

using core::MapPointType;
namespace {

engine::Routine Go(core::MapPoint point) {
  const auto isThere = std::make_shared<bool>(false);
  engine::Scenes::Services().Get<StartPlace>().Fire(point, [=] { *isThere = true; });
  co_await engine::script::WaitFor(
      "the player to arrive", [=] { return *isThere; }, [] { return "a player on the way"; });
}

/// Sets the player ashore on an island of this number.
const engine::script::Command kVisit("visit ISLAND", [](int island) {
  return Go({MapPointType::Island, island});
});
/// Takes the player to the strangers' dove at this anchor.
const engine::script::Command kBoard("board ANCHOR", [](int anchor) {
  return Go({MapPointType::EnemyAnchor, anchor});
});
const engine::script::Command kHome("home", [] {
  return Go(
      {MapPointType::PlayerAnchor, engine::Scenes::Services().Get<PlayerPositionManager>().GetAnchor()});
});

}  // namespace

PlaceStarter::PlaceStarter() {
  engine::Bound<StartPlace>().Listen(this, &PlaceStarter::OnStartPlace);
  engine::Bound<bundles::OpenMap>().Listen(this, &PlaceStarter::OnOpenMap);
  engine::Bound<PathDone>().Listen(this, &PlaceStarter::OnPathDone);
}

void PlaceStarter::OnStartPlace(core::MapPoint point, std::function<void()> onFinish) {
  const bool hasArrived = _hasArrived;
  SetArrived(false);
  if (!hasArrived && point.Type == MapPointType::PlayerAnchor && _position.IsPlayerOnDove())
    return ui::Do(onFinish);
  _statisticsAdd.Fire(std::string(engine::NameOf(point.Type)) + "." + std::to_string(point.Id) + ".enter", 1);
  switch (point.Type) {
    case MapPointType::Island:
      return StartIsland({1, point.Id}, std::move(onFinish));
    case MapPointType::PlayerAnchor:
      return _shading->ShowShading(
          [this, onFinish] {
            GoHome();
            ui::Do(onFinish);
          },
          true);
    case MapPointType::EnemyAnchor:
      return StartDove(point.Id, std::move(onFinish));
  }
}

void PlaceStarter::SetArrived(bool hasArrived) {
  _hasArrived = hasArrived;
  _dataService.SetBool(kArrivedKey, hasArrived);
}

/// Who stopped playing away from home finds the map, and the way back to where they were.
void PlaceStarter::OnOpenMap(bundles::StartLoadingCondition condition) {
  const bool isInBoat = _hasArrived && !core::SaveSwitches::SandboxEnabled;
  if (condition == bundles::StartLoadingCondition::GameStartOnDove && !isInBoat) return;
  _windows.Window<MapComplexManager>().Fire();
  if (condition != bundles::StartLoadingCondition::GoOnIsland) _mapPanel.MoveToPlayer();
}

void PlaceStarter::StartIsland(const core::Index& island, std::function<void()> onFinish) {
  _dovePlace.SavePlayerPosition();
  if (!_islandsGenerator.GetIsland(island))
    _islandsGenerator.CreateIslandsForAnchor(_islandsSystem.GetAnchor(island));
  if (world::IslandManager* const there = _islandsGenerator.GetIsland(island))
    there->MovingToIsland(std::move(onFinish));
  else
    engine::LogError("there is no island " + island.GetUid() + " on the map");
}

/// Whoever lay there may have left while the player was on the way. Then the map stays open.
void PlaceStarter::StartDove(int enemyAnchor, std::function<void()> onFinish) {
  _dovePlace.SavePlayerPosition();
  _islandsGenerator.DestroyAllIslands();
  if (const MultiBot* const bot = _multiBotGenerator.Find(enemyAnchor))
    _remoteDoveStarter.CreateDove(bot->Level, enemyAnchor, std::move(onFinish));
  else
    _position.InitMap();
}

void PlaceStarter::GoHome() {
  constexpr float kAway = 90;  // metres from the dove; a bunker is 100 above it
  _islandsGenerator.DestroyAllIslands();
  _position.BackToDove();
  _changePosition.Fire();
  if (_movement && glm::length(_movement->Position()) > kAway) _dovePlace.SetPlayerOnFreePosition();
  _musicPlayer->Play(startup::MusicType::Main, true);
  _statisticsAdd.Fire("home.arrived", 1);
}

}  // namespace game::map
