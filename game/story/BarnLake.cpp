// The chapter of the lake with a shark in it, the computer in a barn, and the machine in the bunker below.
#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/scene/World.hpp"
#include "game/core/EnemySignals.hpp"
#include "game/core/QuestNames.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/IslandShark.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/BunkerDropContainers.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/Executors.hpp"
#include "game/world/SpawningDropManagerForIsland.hpp"

namespace game::story {
namespace {

/// Puts a shark into the lake until the player has killed it.
class FindHomeExecutorCreateShark : public BaseExecutorSwitcherFindMarker {
 public:
  TypeDiaryExecutors Type() const override { return Kind::CreateIslandShark; }

 private:
  void OnFindMarker(FindMarkerComponent&) override { Wake(); }
  void OnStatistics(const std::string& key) override {
    if (key == "start.quest.BunkerDiary28"_quest) Wake();
    if (key == "home.arrived") Leave();
  }
  /// Removes the shark when the player comes home.
  void Leave() {
    const enemies::IEnemyManager* const shark = _enemies.GetEnemy("IslandShark");
    if (shark && shark->GetObject()) _enemies.Destroy(*shark->GetObject(), false);
  }
  void Wake() {
    constexpr float kSize = 0.8f;  // times the usual size
    const auto* const lake = engine::World::Find<enemies::IslandSharkPlace>();
    if (_isEnable && lake && !_enemies.GetEnemy("IslandShark"))
      _enemies.Create({"IslandShark"}, lake->Owner().Position(), glm::vec3(0), nullptr, kSize);
  }

  enemies::EnemyFabric& _enemies = engine::Bound();
};

/// Lets the player say once what he thinks of the computer's question.
class FindHomeExecutorEnd : public IDiaryExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::FindHomeEnd; }
  void EnableAction(bool isEnable) override {
    constexpr const char* kTalk = "Interaction.CloseComp";
    if (!isEnable || _statistics.GetEntry(kTalk)) return;
    _statisticsAdd.Fire(kTalk, 1);
    _dialogSignals.StartInstantly.Fire(kTalk);
  }

 private:
  const core::StatisticsManager& _statistics = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  DialogSignals _dialogSignals;
};

/// Brings up new boxes in the bunker below the lake, and hides the old ones that are empty. The new boxes
/// stay for good once the quest "LakePage" has ended.
class TraderSchemaExecutorAddDrop : public BaseExecutorSwitcherFindMarker {
 public:
  TraderSchemaExecutorAddDrop() { KeepOpen(); }
  TypeDiaryExecutors Type() const override { return Kind::LakeBunkerAddDrop; }
  void EnableAction(bool isEnable) override {
    if (isEnable && _isEnable) return;  // or the boxes would come up again
    const bool isPageTaken = _isEnable && !isEnable;
    _isSeen = isEnable;
    BaseExecutorSwitcherFindMarker::EnableAction(isEnable);
    _isSeen = false;
    if (!isEnable) KeepOpen();
    if (isPageTaken) _statisticsAdd.Fire("OpenNote.LakeComp2Desc", 1);
  }

 private:
  using Box = engine::Ref<world::DropContainerComponent>;

  void KeepOpen() {
    _getterForFindMarkers.SetMarkerWait(*this, Kind::LakeBunkerAddDrop, [this](FindMarkerComponent& marker) {
      if (!_gameData.Contain("quest.end.LakePage"_quest)) return;
      for (const Box& box : BoxesOf(marker, true)) _bunkerDropContainers.Reveal(*box);
    });
  }
  static std::vector<Box> BoxesOf(FindMarkerComponent& marker, bool isNew) {
    std::vector<Box> boxes;
    const auto* const stores = dynamic_cast<FindAdvancedMarkerComponent*>(&marker);
    if (!stores) {
      engine::LogError(marker.Owner().Name() + " tells of no boxes");
      return boxes;
    }
    for (const auto& [name, object] : stores->AdditionalObjects) {
      auto* const box = object ? object->Find<world::DropContainerComponent>() : nullptr;
      if (box && name.starts_with("New") == isNew) boxes.emplace_back(*box);
    }
    return boxes;
  }
  void OnFindMarker(FindMarkerComponent& marker) override {
    const std::vector<Box> old = BoxesOf(marker, false), fresh = BoxesOf(marker, true);
    if (!_isEnable)
      for (const Box& box : fresh) _spawningDropManager.ChangeMarkerToOrdinary(*box);
    else if (_isSeen)
      engine::Later(kMoment, [=, this] { _windows.AddInQueue([=, this] { Unlock(old, fresh, true); }); });
    else
      Unlock(old, fresh, false);
  }
  void Unlock(const std::vector<Box>& old, const std::vector<Box>& fresh, bool isSeen) {
    constexpr glm::vec3 kBelow(0, -1.8f, 0);
    constexpr float kTurn = 0.8f;  // seconds
    constexpr double kTime = 2.5;
    if (!_isEnable || fresh.empty() || std::ranges::find(fresh, nullptr) != fresh.end()) return;
    for (const Box& box : fresh) _bunkerDropContainers.Reveal(*box);
    _spawningDropManager.ChangeMarkers(fresh);
    for (const Box& box : old)
      if (box && IsEmpty(*box)) {
        _sceneMarkers.Delete(box->Owner());
        box->Owner().SetActive(false);
      }
    if (!isSeen) return;
    _lookAt.Fire(fresh.front()->Owner().Position(), kTurn);
    for (const Box& box : fresh) {
      const glm::vec3 place = box->Owner().LocalPosition();
      box->Owner().SetLocalPosition(place + kBelow);
      engine::Tween(*box).MoveLocal(place, kTime);
    }
  }
  bool IsEmpty(const world::DropContainerComponent& box) const {
    const world::ContainerRef contents = _dropContainerManager.Get(box.Owner());
    return !contents || (contents->GetItemsFromStorage().Items.empty() &&
                         contents->GetItemsFromStorageDoubleBottom().Items.empty());
  }

  static constexpr double kMoment = 1.5;  // seconds until the machine's talk has begun
  BunkerDropContainers& _bunkerDropContainers = engine::Bound();
  const save::GameDataSaver& _gameData = engine::Bound();
  const world::DropContainerManager& _dropContainerManager = engine::Bound();
  world::SpawningDropManagerForIsland& _spawningDropManager = engine::Bound();
  hud::SceneMarkerSystem& _sceneMarkers = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  ui::WindowsOpenSequencer& _windows = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  bool _isSeen = false;  // the boxes come up in sight of the player
};

}  // namespace

void InstallBarnLake(engine::Container& scene) {
  BindExecutor(scene, {.Type = Kind::ResearchLake});
  scene.BindOnly<FindHomeExecutorCreateShark, IDiaryExecutor>();
  BindRadarMarker(scene, Kind::MarkerRadar5);
  BindExecutor(scene, {.Type = Kind::ComputerInBarn});
  BindExecutor(scene, {.Type = Kind::ComputerInBarn2});
  BindExecutor(scene, {.Type = Kind::PowerBoxRepair});
  scene.BindOnly<FindHomeExecutorEnd, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::ComputerInBarn3});
  BindExecutor(scene, {.Type = Kind::ComputerInBarn4});
  BindExecutor(scene, {.Type = Kind::OpenLakeBunker});
  BindExecutor(scene, {.Type = Kind::LakeComputer});
  BindExecutor(scene, {.Type = Kind::LakeCompDialog, .Talk = "Interaction.LakeCompDialog"});
  scene.BindOnly<TraderSchemaExecutorAddDrop, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::LakeComputerRepair, .Talk = "Interaction.LakeComputerOpen"});
  BindExecutor(scene, {.Type = Kind::LakeComputer2});
  BindExecutor(scene, {.Type = Kind::LakeComputer3});
}

}  // namespace game::story
