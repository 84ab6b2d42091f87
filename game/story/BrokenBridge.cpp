// A raider's letter, a bridge that goes while somebody reads it, and cargo number five.
#include "game/quests/QuestManager.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/Executors.hpp"

namespace game::story {
namespace {

/// The trader comes out when he has something to say, which is levels after he was paid.
class Cargo5ExecutorTraderDialog1 : public BaseExecutorSwitcherFindMarker {
 public:
  TypeDiaryExecutors Type() const override { return Kind::TraderCargo5Dialog; }

 private:
  void OnFindMarker(FindMarkerComponent& marker) override {
    marker.Show(_isEnable && _quests.IsActualQuest("BunkerDiary39"));
  }
  void OnStatistics(const std::string& key) override {
    if (key == "start.quest.BunkerDiary39") EnableAction(true);
  }

  const quests::QuestManager& _quests = engine::Bound();
};

/// Whoever takes the raider's letter reads it at once.
class Cargo5ExecutorDeadRaider : public BaseExecutorSwitcherFindMarker {
 public:
  TypeDiaryExecutors Type() const override { return Kind::DeadRaiderNote; }

 private:
  void OnStatistics(const std::string& key) override {
    if (key == "record.get.Cargo5.Raider") _statisticsAdd.Fire("OpenNote.Cargo5.RaiderNote.Desc", 1);
  }

  core::StatisticsAdd& _statisticsAdd = engine::Bound();
};

/// Whoever has read the raider's letter to its end hears what it was about.
class Cargo5ExeFarExplosion : public BaseExecutorWaitStatistics, public IDiaryExecutorWithCheckEnable {
 public:
  TypeDiaryExecutors Type() const override { return Kind::FarExplosion; }
  bool IsEnable() const override { return _isEnable; }

 private:
  void OnStatistics(const std::string& key) override {
    FindMarkerComponent* const blast = _getterForFindMarkers.Get(Kind::FarExplosion);
    if (key != "CloseNote.Cargo5.RaiderNote.Desc" || !blast) return;
    blast->Show(true);
    _dialogSignals.Start.Fire("Interaction.BoomAfter");
  }

  GetterForFindMarkers& _getterForFindMarkers = engine::Bound();
  DialogSignals _dialogSignals;
};

}  // namespace

void InstallBrokenBridge(engine::Container& scene) {
  scene.BindOnly<Cargo5ExecutorTraderDialog1, IDiaryExecutor>();
  scene.BindOnly<Cargo5ExecutorDeadRaider, IDiaryExecutor>();
  scene.BindOnly<Cargo5ExeFarExplosion, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::RepairBridge});
  BindExecutor(scene, {.Type = Kind::BridgeReady});
  BindExecutor(scene, {.Type = Kind::Cargo5Box});
  BindExecutor(scene, {.Type = Kind::AgainTrader, .Dot = "Lighthouse"});
  BindRadarMarker(scene, Kind::MarkerRadar7);
}

}  // namespace game::story
