// What can be gathered on the island that the player visits: ore and plants that come back at their places,
// and the trees of its template. Everything grows back together, for a later visit.
#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/LevelManager.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/player/CarriedTools.hpp"
#include "game/store/VideoWatchSaver.hpp"
#include "game/world/AnalyticsForIslandDrop.hpp"
#include "game/world/ContainersSaver.hpp"
#include "game/world/DestroyTimeStorage.hpp"
#include "game/world/EnvironmentModel.hpp"
#include "game/world/IslandTables.hpp"
#include "game/world/ResOnIsland.hpp"
#include "game/world/ResOnIslandData.hpp"

namespace game::world {

class SpawningResOnIslandManager {
 public:
  SpawningResOnIslandManager();

  /// Puts ore and plants at the island's places.
  void Create(const IslandModel& island, const EnvironmentModel& places);
  /// Lets the template's trees and plants be gathered. Removes those that are too many or in the way.
  void CreateTrees(const IslandModel& island, const EnvironmentModel&, const glm::vec3& center);
  void Destroy();
  /// Walks the player to a thing that was tapped, and gathers it.
  void PressOnAnyMarker(engine::Object& object);

 private:
  /// How often each thing has yielded something, and the place of each, by its number.
  struct SavedResources {
    std::vector<int> Used, Places;
    FIELDS(SavedResources, Used, Places)
  };
  struct Growing {
    engine::Ref<engine::Object> Thing;
    const Res* Kind;
    bool IsExisting;  // the thing stands in the template
    size_t Number;
    int Clicks = 0;  // blows since the thing last yielded something
  };

  void OnPause(bool isPause) { _isPause = isPause; }
  void PressOnObject(engine::Object& object);
  Growing* Find(const engine::Object& object);

  int ChoosePlace(size_t number, int places);
  void CreateResOnPlace(engine::Object& place, const Res& kind, size_t number);
  std::vector<engine::Ref<engine::Object>> FindTrees(const glm::vec3& center) const;
  bool IsExcess(const IslandModel& island, const std::string& type) const;
  void Adopt(engine::Object& thing, const Res& kind, bool isExisting, size_t number);

  int& Used(const Growing& growing);
  bool IsUsedUp(const Growing& growing) { return Used(growing) >= growing.Kind->SummaryResForTake; }
  void AddRes(const Growing& growing);
  void OnSpaceEnough(engine::Object& thing);

  void LoadRes();
  void SaveRes();
  void Respawn();

  const ResOnIslandData& _data = engine::Bound();
  const IslandDropData& _islandDrop = engine::Bound();
  DestroyTimeStorage& _destroyTimes = engine::Bound();
  ContainersSaver& _containers = engine::Bound();
  AnalyticsForIslandDrop& _analytics = engine::Bound();
  store::VideoWatchSaver& _watchSaver = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  const items::Items& _items = engine::Bound();
  player::CarriedTools& _tools = engine::Bound();
  hud::SceneMarkerSystem& _markers = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  core::AutoMove& _autoMove = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  GatherIt& _gather = engine::Bound();
  engine::Container& _scene = engine::Bound();

  std::string _island;  // "1.3"
  SavedResources _saved, _savedExisting;
  std::vector<Growing> _growing;
  /// The template's trees, numbered from 1 in this order. The list stays the same while the player is ashore,
  /// even if some trees are gone.
  std::vector<engine::Ref<engine::Object>> _trees;
  std::string _treesOf;  // the island of `_trees`
  bool _isPause = false;
};

}  // namespace game::world
