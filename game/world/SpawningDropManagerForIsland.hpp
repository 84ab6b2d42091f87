// The boxes on the island that the player visits. Boxes from the table "island-loot" stay as the player left
// them, until everything on the island comes back. Boxes of the island's template are filled anew at each
// visit. What the player keeps in a box stays.
#pragma once

#include "game/core/Statistics.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/world/AnalyticsForIslandDrop.hpp"
#include "game/world/ContainersSaver.hpp"
#include "game/world/DestroyTimeStorage.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/EnvironmentModel.hpp"
#include "game/world/IslandTables.hpp"
#include "game/world/UsefulDropManager.hpp"

namespace game::world {

class SpawningDropManagerForIsland {
 public:
  using Component = engine::Ref<DropContainerComponent>;

  SpawningDropManagerForIsland();

  void Create(const EnvironmentModel& places, const core::Index& island);
  void Destroy();
  engine::Signal<> OnCreateDrop;  // the island has its boxes

  /// Adds those boxes of the template that weren't added before. Nothing calls this yet.
  void FindAndAddDropContainersFromLastIsland();

  /// The island's boxes with this uid.
  std::vector<Component> GetAll(const std::string& uid) const;
  // The next two functions work for any box, also in a bunker.
  /// Marks boxes that the story is about with a dot, which is also seen from afar.
  void ChangeMarkers(const std::vector<Component>& boxes);
  void ChangeMarkerToOrdinary(DropContainerComponent& box);

  /// How many boxes there are to loot, and how many of them are empty.
  struct Count {
    int Emptied = 0, All = 0;
  };
  Count CountBoxes() const;

 private:
  struct Spawned {
    ContainersSaver::Boxes& Records;
    size_t Number;  // index in `Records`
    int Group = 0;
  };

  std::vector<int> GetPlaceForDrop(const std::vector<IslandDropComponent*>& places) const;
  void CreateDropContainers(const std::vector<IslandDropComponent*>& places);
  void InstantiateContainer(size_t record, const IslandDropComponent& place);
  void FillUseful();
  void CountForTutorial();
  DropContainerComponent* GetContainer(DropContainersForIsland& record) const;
  void AddDropContainersFromIsland(const std::vector<Component>& boxes);
  /// Whether the box's lesson is over. Such a box stays only while the player keeps something in it.
  static bool IsOfPastLesson(const DropContainerComponent& box);
  int PlaceOf(const DropContainerComponent& box) const;
  bool KeepsOwn(const DropContainerComponent& box) const;
  void FillStanding(DropContainerComponent& box);
  void Mark(DropContainerComponent& box);
  hud::MarkerSettings MarkOf(DropContainerComponent& box);
  std::string StandingKey() const { return ContainersSaver::StandingOn(_island.GetUid()); }
  void Keep(const Spawned& spawned, const Container& box) {
    ContainersSaver::Keep(spawned.Records[spawned.Number], box);
  }
  void Store();
  void Save();
  void SaveContainers(engine::Object* object, Container& box);
  void OnBeforeGameSave();
  void OnCreateDiaryDrop(std::string key, int total);

  DropContainerManager& _dropContainerManager = engine::Bound();
  const DropContainers& _dropContainers = engine::Bound();
  const IslandDropData& _islandDropData = engine::Bound();
  ContainersSaver& _containersSaver = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  DestroyTimeStorage& _destroyTimeStorage = engine::Bound();
  UsefulDropManager& _usefulDropManager = engine::Bound();
  AnalyticsForIslandDrop& _analytics = engine::Bound();
  hud::SceneMarkerSystem& _sceneMarkers = engine::Bound();
  engine::Ref<player::ArmsDrawer> _armsDrawer = engine::Bound();
  core::OnPickupDropContainer& _onPickup = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();

  core::Index _island;
  engine::Ref<const EnvironmentModel> _places;
  ContainersSaver::Boxes _records, _standing;  // from the table, and from the template
  std::map<int, Spawned> _forIslands;          // by the ids of the boxes' objects
  std::vector<Component> _objects;
  std::vector<Component> _waiting;  // boxes whose page of the diary isn't due yet
};

}  // namespace game::world
