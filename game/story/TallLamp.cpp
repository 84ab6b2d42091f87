// The chapter of the trader of the Tall Lamp: his leg, his cellar and his plan.
#include <algorithm>

#include "engine/base/Text.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/World.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/QuestNames.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/StorySignals.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/Executors.hpp"
#include "game/story/SwingingDoors.hpp"

namespace game::story {
namespace {

/// At home turns the player to the radar. Then lets the trader call. After the call the search for the trader
/// begins.
class TraderExecutorStartDialog : public IDiaryExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::TraderDialog; }
  void EnableAction(bool isEnable) override {
    _isEnable = isEnable;
    if (isEnable) _windows.AddInQueue([this] { LookAtRadar(); });
  }

 private:
  void LookAtRadar() {
    constexpr float kTime = 0.8f;  // seconds
    if (!_isEnable) return;
    const auto stations = engine::World::FindAll<stations::UIStationComponent>();
    const auto radar = std::ranges::find_if(
        stations, [](const auto* station) { return engine::Contains(station->Station, "Radar"); });
    if (radar != stations.end() && _place->Value() == core::PositionType::Anchor)
      _lookAt.Fire((*radar)->Owner().Position() + glm::vec3(0, 1, 0), kTime);
    engine::Later(kTime, [this] { Call(); });
  }
  void Call() {
    if (!std::exchange(_isListen, true)) _dialogSignals.End.Listen(this, &TraderExecutorStartDialog::OnEnd);
    _dialogSignals.StartInstantly.Fire("Interaction.TradeDialog");
  }
  void OnEnd() {
    _dialogSignals.End.Unlisten(this, &TraderExecutorStartDialog::OnEnd);
    _isListen = false;
    _statisticsAdd.Fire("start.find.trade", 1);
  }

  DialogSignals _dialogSignals;
  ui::WindowsOpenSequencer& _windows = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  bool _isEnable = false, _isListen = false;
};

/// Opens the lighthouse's door, behind which the trader lies hurt until he has his salve.
class TraderExecutorDoorOpen : public BaseExecutorSwitcherFindMarker {
 public:
  TypeDiaryExecutors Type() const override { return Kind::DoorLightHouseOpen; }
  void EnableAction(bool isEnable) override {
    BaseExecutorSwitcherFindMarker::EnableAction(isEnable);
    _getterForFindMarkers.SetMarkerWait(*this, Kind::TraderInLighthouse, [this](FindMarkerComponent& trader) {
      trader.Show(_isEnable);
      Lay(trader, !_gameData.Contain(kHealed));
    });
  }

 private:
  static constexpr const char* kHealed = "quest.end.BunkerDiary25"_quest;

  void OnFindMarker(FindMarkerComponent& marker) override {
    auto* const door = marker.Owner().FindBelow<OpenLighthouseDoor>();
    if (_isEnable && door) door->Show();
  }
  void OnStatistics(const std::string& key) override {
    FindMarkerComponent* const trader = _getterForFindMarkers.Get(Kind::TraderInLighthouse);
    if (trader && key == kHealed) Lay(*trader, false);
  }
  static void Lay(const FindMarkerComponent& trader, bool isHurt) {
    if (auto* const body = trader.Owner().FindBelow<engine::Animator>())
      body->SetBool("Traider_Hurt_01", isHurt);
  }

  const save::GameDataSaver& _gameData = engine::Bound();
};

class TraderExecutorCollect : public BaseExecutorWaitStatistics {
 public:
  TypeDiaryExecutors Type() const override { return Kind::TraderCollect; }

 private:
  void OnStatistics(const std::string& key) override {
    if (key == "home.arrived") _statisticsAdd.Fire("return.home", 1);
  }

  core::StatisticsAdd& _statisticsAdd = engine::Bound();
};

/// Takes the player out of the trader's cellar, which is dry now, so that the trader can move in.
class TraderExecutorBunkerRepaired : public IDiaryExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::TraderBunkerRepaired; }
  void EnableAction(bool isEnable) override {
    if (!isEnable) return;
    const bool isInside = _getterForFindMarkers.Get(Kind::TraderBunker);
    if (isInside) _bunkerStart.Fire(false, "TraderBunker");
    _dialogSignals.Start.Fire("Interaction.TradeDialog4");
  }

 private:
  const GetterForFindMarkers& _getterForFindMarkers = engine::Bound();
  core::BunkerStart& _bunkerStart = engine::Bound();
  DialogSignals _dialogSignals;
};

/// Shows the trader sitting in his bunker, unless he stands outside, and no longer in the lighthouse.
class TalkTraderExeEnableTraderInBunker : public IDiaryExecutor {
 public:
  TalkTraderExeEnableTraderInBunker() {
    _getterForFindMarkers.SetMarkerWait(*this, Kind::TraderInBunker, [this](FindMarkerComponent& trader) {
      const FindMarkerComponent* const outside = _getterForFindMarkers.Get(Kind::TraderCargo5Dialog);
      if (outside && outside->Owner().IsActive()) return trader.Owner().SetActive(false);
      auto* const body = trader.Owner().FindBelow<engine::Animator>();
      if (!body) return;
      body->SetBool("Traider_Sit_01", true);
      body->SetBool("Traider_Hurt_01", false);
    });
  }
  TypeDiaryExecutors Type() const override { return Kind::TurnOnNewTraderBunker; }
  void EnableAction(bool isEnable) override {
    const auto leave = [](FindMarkerComponent& trader) { trader.Show(false); };
    _getterForFindMarkers.SetMarkerWait(*this, Kind::Trader, leave);
    if (!isEnable) _getterForFindMarkers.RemoveMarkerWait(*this, Kind::Trader);
  }

 private:
  GetterForFindMarkers& _getterForFindMarkers = engine::Bound();
};

/// Gives the trader's plan, in the mail if there is no room. The trader calls about it, and calls again at
/// the next start if the player hasn't heard him out.
class TraderSchemaExecutorAddScheme : public IDiaryExecutor {
 public:
  TraderSchemaExecutorAddScheme() {
    engine::Bound<core::StatisticsHappened>().Listen(this, &TraderSchemaExecutorAddScheme::OnStatistics);
  }
  TypeDiaryExecutors Type() const override { return Kind::SchemaAdd; }
  void EnableAction(bool isEnable) override {
    if (!isEnable) return;
    _addItems.Fire({.Items = {{"ElectronicsScheme", 1}}, .IfNotEnoughPlaceThenSendToMail = true});
    Call();
  }

 private:
  void OnStatistics(const std::string& key, int) {
    const bool isBegin = key.starts_with("start.quest.");  // also fired for running quests at a game's start
    const bool isOwed = isBegin && _gameData.Contain("quest.end.BunkerDiary37"_quest) &&
                        !_gameData.Contain("quest.end.BunkerDiary38"_quest);
    if (isOwed && !_statistics.GetEntry("Talk.TraderGull.done")) Call();
  }
  void Call() {
    if (!std::exchange(_isCalled, true)) _dialogSignals.StartInstantly.Fire("Interaction.Schema2");
  }

  core::AddItemGroup& _addItems = engine::Bound();
  const core::StatisticsManager& _statistics = engine::Bound();
  const save::GameDataSaver& _gameData = engine::Bound();
  DialogSignals _dialogSignals;
  bool _isCalled = false;
};

}  // namespace

void InstallTallLamp(engine::Container& scene) {
  scene.BindOnly<TraderExecutorStartDialog, IDiaryExecutor>();
  BindRadarMarker(scene, Kind::MarkerRadar4);
  BindExecutor(scene, {.Type = Kind::DoorLightHouseClose, .Dot = "Lighthouse"});
  scene.BindOnly<TraderExecutorDoorOpen, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::TraderDialog2,
                       .Talk = "Interaction.TradeDialog2",
                       .When = "EnterArea.TraderDialog",
                       .Speaker = Kind::TraderInLighthouse});
  scene.BindOnly<TraderExecutorCollect, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::CreateTraderChest, .Dot = "Lighthouse"});
  BindExecutor(
      scene,
      {.Type = Kind::TraderDialog3, .Talk = "Interaction.TradeDialog3", .Speaker = Kind::TraderInLighthouse});
  BindExecutor(scene, {.Type = Kind::TraderBunker, .Dot = "TraderBunker"});
  BindExecutor(scene, {.Type = Kind::TraderOpenBunker, .Dot = "EnterTradeBunker"});
  scene.BindOnly<TraderExecutorBunkerRepaired, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::TraderBusy});
  BindExecutor(scene, {.Type = Kind::LightHouseBunker, .Dot = "Lighthouse"});
  BindExecutor(
      scene,
      {.Type = Kind::TraderTalkStart, .Talk = "Interaction.TalkTraderKey", .When = "Start.Talk.Trader"});
  BindExecutor(
      scene,
      {.Type = Kind::TraderTalkStop, .Talk = "Interaction.TalkTraderStop", .When = "Stop.Talk.Trader"});
  scene.BindOnly<TalkTraderExeEnableTraderInBunker, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::TraderSchema1, .Dot = "Lighthouse"});
  BindExecutor(scene, {.Type = Kind::TraderSchemaDialog1, .Talk = "Interaction.Schema1"});
  BindExecutor(scene, {.Type = Kind::TraderChest, .Dot = "Lighthouse"});
  scene.BindOnly<TraderSchemaExecutorAddScheme, IDiaryExecutor>();
}

}  // namespace game::story
