// One island of the game scene: its mark over the sea, the way there, and what the player finds ashore.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/bundles/OpenMap.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/enemies/BuildAStarNavMesh.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/IslandBots.hpp"
#include "game/hud/Marker.hpp"
#include "game/hud/ScreenEffects.hpp"
#include "game/map/JourneyManager.hpp"
#include "game/map/MapSwimWindows.hpp"
#include "game/player/MovementController.hpp"
#include "game/startup/MusicPlayer.hpp"
#include "game/world/IslandTables.hpp"
#include "game/world/IslandView.hpp"
#include "game/world/SpawingObjectsManagerForIsland.hpp"
#include "game/world/SpawningDropManagerForIsland.hpp"
#include "game/world/SpawningResOnIslandManager.hpp"

namespace game::bundles {
class ProxyDownloadManager;
}
namespace game::quests {
class QuestManager;
}
namespace game::world {

class IslandManager : public engine::Alive {
 public:
  void CreateIsland(IslandModel model, engine::Object& parent);
  /// Removes the island with everything on it.
  void DestroyIsland();

  /// Marks the island over the sea if it is open. The tutorial's island is always marked.
  void MarkerOn();
  void MarkerOff();
  /// Offers to sail to an open island, or tells what keeps the player from it.
  void OnIslandClick();
  void OfferJourney();
  /// Sets the player ashore while the screen is dark, then calls `onIsland`. If the island has no template,
  /// the player stays where they are.
  void MovingToIsland(std::function<void()> onIsland);
  /// Puts plants, boxes and enemies on the island, in place of the present ones.
  void ResSpawing();

  const IslandModel& GetModel() const { return _model; }
  engine::Object& Island() const { return *_island; }

 private:
  void MoveToIsland(const std::function<void()>& onIsland);
  void BuildNavMesh();
  void PlacePlayer(const IslandPoints& points);
  void TellArrival(bool isJourney);
  bool IsOpen() { return _journeyManager.IsIslandAvailable(_model.Index); }

  const Islands& _islands = engine::Bound();
  engine::Container& _di = engine::Bound();
  map::JourneyManager& _journeyManager = engine::Bound();
  map::MapSwimWindows& _swimWindows = engine::Bound();
  bundles::OpenMap& _openMap = engine::Bound();
  bundles::ProxyDownloadManager& _downloads = engine::Bound();
  enemies::EnemyFabric& _enemies = engine::Bound();
  enemies::IPlaceBotGenerator& _strangers = engine::Bound();
  player::MovementController& _movement = engine::Bound();
  engine::Ref<hud::Shading> _shading = engine::Bound();
  engine::Ref<startup::MusicPlayer> _musicPlayer = engine::Bound();
  enemies::IBuildNavMesh& _buildNavMesh = engine::Bound();
  SpawningResOnIslandManager& _resources = engine::Bound();
  SpawingObjectsManagerForIsland& _objects = engine::Bound();
  SpawningDropManagerForIsland& _loot = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  analytics::AnalyticsPoldra& _travels = engine::Bound();
  hud::ListenMarker& _listenMarker = engine::Bound();
  hud::UnlistenMarker& _unlistenMarker = engine::Bound();
  construction::ReplaceSignals& _replace = engine::Bound();
  core::CraftBuilding& _craftBuilding = engine::Bound();
  core::AlertsHide& _alertsHide = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::ChangePositionForDropFromPlayer& _changePosition = engine::Bound();
  core::PlayerOnIsland& _playerOnIsland = engine::Bound();
  const quests::QuestManager& _quests = engine::Bound();
  std::shared_ptr<core::IObserverLite<bool>> _isUseActivity = core::kUseActivity.Read();

  IslandModel _model;
  engine::Ref<engine::Object> _island;
  engine::Ref<IslandView> _view;
  std::shared_ptr<hud::Marker> _marker;
};

}  // namespace game::world
