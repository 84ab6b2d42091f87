// The chapter of a raider's letter, a bridge that is blown up, and cargo number five.
#include "game/core/QuestNames.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/Cutscene.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/Executors.hpp"
#include "game/world/SpawningDropManagerForIsland.hpp"

namespace game::story {
namespace {

/// Shows the trader outside while the quest runs in which the player asks him about the cargo.
class Cargo5ExecutorTraderDialog1 : public BaseExecutorSwitcherFindMarker {
 public:
  TypeDiaryExecutors Type() const override { return Kind::TraderCargo5Dialog; }

 private:
  void OnFindMarker(FindMarkerComponent& marker) override {
    marker.Show(_isEnable && _quests.IsActualQuest("BunkerDiary39"_quest));
  }
  void OnStatistics(const std::string& key) override {
    if (key == "start.quest.BunkerDiary39"_quest) EnableAction(true);
  }

  const quests::QuestManager& _quests = engine::Bound();
};

/// Opens the raider's letter as soon as it is taken.
class Cargo5ExecutorDeadRaider : public BaseExecutorSwitcherFindMarker {
 public:
  TypeDiaryExecutors Type() const override { return Kind::DeadRaiderNote; }

 private:
  void OnStatistics(const std::string& key) override {
    if (key == "record.get.Cargo5.Raider") _statisticsAdd.Fire("OpenNote.Cargo5.RaiderNote.Desc", 1);
  }

  core::StatisticsAdd& _statisticsAdd = engine::Bound();
};

/// Shows the bridge as the blast has left it, unless the player has mended it.
class Bridge {
 public:
  void Break() const {
    const auto* const bridge =
        dynamic_cast<FindAdvancedMarkerComponent*>(_getterForFindMarkers.Get(Kind::RepairBridge));
    if (!bridge || _gameDataSaver.Contain("repair.CargoBridge")) return;
    for (const auto& [name, part] : bridge->AdditionalObjects) part->SetActive(name != "Ready");
  }

 private:
  const GetterForFindMarkers& _getterForFindMarkers = engine::Bound();
  const save::GameDataSaver& _gameDataSaver = engine::Bound();
};

/// Shows the broken bridge and a smoke signal until the bridge is mended.
class Cargo5ExeRepairBridge : public BaseExecutorSwitcherFindMarker {
 public:
  TypeDiaryExecutors Type() const override { return Kind::RepairBridge; }

 private:
  void OnFindMarker(FindMarkerComponent& marker) override {
    marker.Show(_isEnable);
    if (_isEnable) _bridge.Break();
    const auto* const bridge = dynamic_cast<const FindAdvancedMarkerComponent*>(&marker);
    engine::Object* const hint = bridge ? bridge->Get("CargoHint") : nullptr;
    if (hint) hint->SetActive(_isEnable);
  }

  Bridge _bridge;
};

/// Blows up the bridge when the player has closed the raider's letter, or tries for the third time to leave
/// the island without reading it.
class Cargo5ExeFarExplosion : public BaseExecutorWaitStatistics, public IDiaryExecutorWithCheckEnable {
 public:
  TypeDiaryExecutors Type() const override { return Kind::FarExplosion; }
  bool IsEnable() const override { return _isEnable; }

 private:
  void OnStatistics(const std::string& key) override {
    if (key == "CloseNote.Cargo5.RaiderNote.Desc") return Show("Interaction.BoomAfter");
    if (key != "EnterArea.FarExplosion") return;
    _quests.IsComplete("BunkerDiary40"_quest) ? Show("Interaction.BoomUnread")
                                              : _dialogSignals.StartInstantly.Fire("Talk.RaiderExit");
  }
  void Show(const std::string& talk) {
    constexpr double kSmoke = 3;  // seconds
    const engine::Ref<FindMarkerComponent> blast = _getterForFindMarkers.Get(Type());
    if (!blast) return;
    _windows.Window<CutsceneManager, Cutscene>().Fire({.Begin = [this, blast] { Turn(*blast); },
                                                       .Length = kTurn + kSmoke,
                                                       .End = [=, this] { OnEnd(*blast, talk); },
                                                       .IsFilmed = false});
  }
  void Turn(FindMarkerComponent& blast) {
    _lookAt.Fire(blast.Owner().Position(), kTurn);
    engine::Later(blast, kTurn, [this, &blast] { Explode(blast); });
  }
  void Explode(FindMarkerComponent& blast) {
    blast.Show(true);
    _bridge.Break();
  }
  void OnEnd(FindMarkerComponent& blast, const std::string& talk) {
    Explode(blast);
    _dialogSignals.StartInstantly.Fire(talk);
  }

  static constexpr float kTurn = 1.25f;  // seconds
  quests::QuestManager& _quests = engine::Bound();
  GetterForFindMarkers& _getterForFindMarkers = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  DialogSignals _dialogSignals;
  Bridge _bridge;
};

/// Turns a player who has mended the bridge towards it.
class Cargo5ExeBridgeReady : public PlainExecutor {
 public:
  Cargo5ExeBridgeReady() { Row = {.Type = Kind::BridgeReady}; }
  void EnableAction(bool isEnable) override {
    constexpr float kTurn = 0.75f;  // seconds
    PlainExecutor::EnableAction(isEnable);
    const auto* const bridge =
        dynamic_cast<FindAdvancedMarkerComponent*>(_getterForFindMarkers.Get(Kind::RepairBridge));
    if (isEnable && bridge) _lookAt.Fire(bridge->Get("Ready")->Position(), kTurn);
  }

 private:
  core::PlayerLookAt& _lookAt = engine::Bound();
};

/// Puts the cargo into the boxes of type "CargoBox". Takes it out again if the player carries the cargo
/// already.
class Cargo5ExeDrop : public BaseExecutorSwitcherFindMarker {
 public:
  TypeDiaryExecutors Type() const override { return Kind::Cargo5Box; }

 private:
  void OnFindMarker(FindMarkerComponent&) override {
    const auto boxes = _spawningDropManager.GetAll("CargoBox");
    for (const auto& box : boxes) {
      if (!_isEnable) {
        _spawningDropManager.ChangeMarkerToOrdinary(*box);
        continue;
      }
      const world::ContainerRef contents = _dropContainerManager.Get(box->Owner());
      if (!contents) continue;
      items::Cell* const cargo = contents->ItemsToDrop->Find(kCargo);
      const bool isFound = _backpacks.GetLargeBackpack()->Contains(kCargo);
      if (cargo && isFound) cargo->Remove(1);
      if (!cargo && !isFound) contents->AddItem(kCargo, _items.Get(kCargo).Durability);
    }
    if (_isEnable) _spawningDropManager.ChangeMarkers(boxes);
  }

  static constexpr const char* kCargo = "Cargo5";
  world::SpawningDropManagerForIsland& _spawningDropManager = engine::Bound();
  const world::DropContainerManager& _dropContainerManager = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  const items::Items& _items = engine::Bound();
};

}  // namespace

void InstallBrokenBridge(engine::Container& scene) {
  scene.BindOnly<Cargo5ExecutorTraderDialog1, IDiaryExecutor>();
  scene.BindOnly<Cargo5ExecutorDeadRaider, IDiaryExecutor>();
  scene.BindOnly<Cargo5ExeFarExplosion, IDiaryExecutor>();
  scene.BindOnly<Cargo5ExeRepairBridge, IDiaryExecutor>();
  scene.BindOnly<Cargo5ExeBridgeReady, IDiaryExecutor>();
  scene.BindOnly<Cargo5ExeDrop, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::AgainTrader, .Dot = "Lighthouse"});
  BindRadarMarker(scene, Kind::MarkerRadar7);
}

}  // namespace game::story
