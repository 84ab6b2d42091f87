// A lake with a shark in it, a computer in a barn, and the machine below.
#include "engine/scene/World.hpp"
#include "game/core/EnemySignals.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/IslandShark.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/Executors.hpp"

namespace game::story {
namespace {

/// It shows itself to whoever looks for it.
class FindHomeExecutorCreateShark : public BaseExecutorSwitcherFindMarker {
 public:
  TypeDiaryExecutors Type() const override { return Kind::CreateIslandShark; }

 private:
  void OnFindMarker(FindMarkerComponent&) override { Wake(); }
  void OnStatistics(const std::string& key) override {
    if (key == "start.quest.BunkerDiary28") Wake();
  }
  void Wake() {
    const auto* const lake = engine::World::Find<enemies::IslandSharkPlace>();
    if (_isEnable && lake && !_enemies.GetEnemy("IslandShark"))
      _enemies.Create({"IslandShark"}, lake->Owner().Position());
  }

  enemies::EnemyFabric& _enemies = engine::Bound();
};

class FindHomeExecutorEnd : public IDiaryExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::FindHomeEnd; }
  void EnableAction(bool isEnable) override {
    if (!isEnable) return;
    _statisticsAdd.Fire("Interaction.CloseComp", 1);
    _dialogSignals.StartInstantly.Fire("Interaction.CloseComp");
  }

 private:
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  DialogSignals _dialogSignals;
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
  BindExecutor(scene, {.Type = Kind::LakeBunkerAddDrop});
  BindExecutor(scene, {.Type = Kind::LakeComputerRepair, .Talk = "Interaction.LakeComputerOpen"});
  BindExecutor(scene, {.Type = Kind::LakeComputer2});
  BindExecutor(scene, {.Type = Kind::LakeComputer3});
}

}  // namespace game::story
