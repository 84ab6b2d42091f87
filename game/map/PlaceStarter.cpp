#include "game/map/PlaceStarter.hpp"

#include "engine/app/Script.hpp"
#include "game/bundles/ProxyDownloadManager.hpp"
#include "game/ui/WindowsController.hpp"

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
/// Waits for the bundles, because the strangers' doves come with them.
engine::Routine Board(int anchor) {
  const auto isReady = std::make_shared<bool>(false);
  engine::Scenes::Services().Get<bundles::ProxyDownloadManager>().Prepare([=] { *isReady = true; });
  co_await engine::script::WaitFor(
      "the doves of strangers", [=] { return *isReady; },
      [] {
        const bool isRead = engine::Scenes::Services().Get<ui::WindowsController>().OpenWindows() <= 1;
        return isRead ? "none, as the log tells" : "a window that waits to be read";
      });
  co_await Go({MapPointType::EnemyAnchor, anchor});
}
/// Takes the player to the strangers' dove at this anchor.
const engine::script::Command kBoard("board ANCHOR", Board);
const engine::script::Command kHome("home", [] {
  return Go(
      {MapPointType::PlayerAnchor, engine::Scenes::Services().Get<PlayerPositionManager>().GetAnchor()});
});

}  // namespace

PlaceStarter::PlaceStarter() { engine::Bound<StartPlace>().Listen(this, &PlaceStarter::OnStartPlace); }

void PlaceStarter::OnStartPlace(core::MapPoint point, std::function<void()> onFinish) {
  if (point.Type == MapPointType::PlayerAnchor && _position.IsAtHome()) return ui::Do(onFinish);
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

void PlaceStarter::StartIsland(const core::Index& island, std::function<void()> onFinish) {
  _savedPosition.SavePlayerPosition();
  if (!_islandsGenerator.GetIsland(island))
    _islandsGenerator.CreateIslandsForAnchor(_islandsSystem.GetAnchor(island));
  if (world::IslandManager* const there = _islandsGenerator.GetIsland(island))
    there->MovingToIsland(std::move(onFinish));
  else
    engine::LogError("there is no island " + island.GetUid() + " on the map");
}

void PlaceStarter::RespawnIsland(int island) {
  if (world::IslandManager* const there = _islandsGenerator.GetIsland({1, island})) there->ResSpawing();
}

/// The strangers may have left while the player was on the way. Then the map stays open.
void PlaceStarter::StartDove(int enemyAnchor, std::function<void()> onFinish) {
  _savedPosition.SavePlayerPosition();
  _islandsGenerator.DestroyAllIslands();
  if (const MultiBot* const bot = _multiBotGenerator.Find(enemyAnchor))
    _remoteDoveStarter.CreateDove(bot->Level, enemyAnchor, std::move(onFinish));
  else
    _position.InitMap();
}

/// Also puts the player on the dove if they aren't aboard. A game that was continued away from home leaves
/// them in the sea.
void PlaceStarter::GoHome() {
  _islandsGenerator.DestroyAllIslands();
  _position.BackToDove();
  _changePosition.Fire();
  if (!_savedPosition.IsAboard()) _savedPosition.SetPlayerOnFreePosition();
  _musicPlayer->Play(startup::MusicType::Main, true);
  _statisticsAdd.Fire("home.arrived", 1);
}

}  // namespace game::map
