// Sets the player down where a journey ended: on an island, at a strangers' dove or at home.
#pragma once

#include "game/hud/ScreenEffects.hpp"
#include "game/map/RemoteDoveStarter.hpp"
#include "game/save/SavedPlayerPosition.hpp"
#include "game/world/IslandsGenerator.hpp"

namespace game::map {

/// Sets the player down at a place, and calls the function on arrival.
struct StartPlace : engine::Signal<core::MapPoint, std::function<void()>> {};

class PlaceStarter {
 public:
  PlaceStarter();

  /// Refills an island that is in the scene. Nothing calls it at present.
  void RespawnIsland(int island);

 private:
  void OnStartPlace(core::MapPoint point, std::function<void()> onFinish);
  void StartIsland(const core::Index& island, std::function<void()> onFinish);
  void StartDove(int enemyAnchor, std::function<void()> onFinish);
  void GoHome();

  world::IslandsGenerator& _islandsGenerator = engine::Bound();
  const IslandsSystem& _islandsSystem = engine::Bound();
  PlayerPositionManager& _position = engine::Bound();
  MultiBotGenerator& _multiBotGenerator = engine::Bound();
  RemoteDoveStarter& _remoteDoveStarter = engine::Bound();
  save::SavedPlayerPosition& _savedPosition = engine::Bound();
  engine::Ref<hud::Shading> _shading = engine::Bound();
  engine::Ref<startup::MusicPlayer> _musicPlayer = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::ChangePositionForDropFromPlayer& _changePosition = engine::Bound();
};

}  // namespace game::map
