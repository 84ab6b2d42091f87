// The trader of the Tall Lamp: his leg, his cellar and his plan.
#include "game/core/ItemSignals.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/Executors.hpp"
#include "game/story/StorySignals.hpp"

namespace game::story {
namespace {

/// He calls, and is looked for from then on.
class TraderExecutorStartDialog : public BaseExecutorWaitStatistics {
 public:
  TypeDiaryExecutors Type() const override { return Kind::TraderDialog; }
  void EnableAction(bool isEnable) override {
    BaseExecutorWaitStatistics::EnableAction(isEnable);
    if (isEnable) _dialogSignals.Start.Fire("Interaction.TradeDialog");
  }

 private:
  void OnStatistics(const std::string& key) override {
    if (key == "Talk.TraderRadio.done") _statisticsAdd.Fire("start.find.trade", 1);
  }

  DialogSignals _dialogSignals;
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
};

/// He lies behind his door until he has his salve.
class TraderExecutorDoorOpen : public BaseExecutorSwitcherFindMarker {
 public:
  TypeDiaryExecutors Type() const override { return Kind::DoorLightHouseOpen; }
  void EnableAction(bool isEnable) override {
    BaseExecutorSwitcherFindMarker::EnableAction(isEnable);
    _getterForFindMarkers.SetMarkerWait(*this, Kind::TraderInLighthouse,
                                        [this](FindMarkerComponent& trader) { Lay(trader); });
  }

 private:
  void OnStatistics(const std::string& key) override {
    FindMarkerComponent* const trader = _getterForFindMarkers.Get(Kind::TraderInLighthouse);
    if (trader && key == "start.quest.BunkerDiary25") trader->Show(false);
  }
  void Lay(FindMarkerComponent& trader) {
    trader.Show(_isEnable &&
                (_quests.IsActualQuest("BunkerDiary23") || _quests.IsActualQuest("BunkerDiary24")));
  }

  const quests::QuestManager& _quests = engine::Bound();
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

/// The plan, in the mail if need be.
class TraderSchemaExecutorAddScheme : public IDiaryExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::SchemaAdd; }
  void EnableAction(bool isEnable) override {
    if (!isEnable) return;
    _addItems.Fire({.Items = {{"ElectronicsScheme", 1}}, .IfNotEnoughPlaceThenSendToMail = true});
    _dialogSignals.Start.Fire("Interaction.Schema2");
  }

 private:
  core::AddItemGroup& _addItems = engine::Bound();
  DialogSignals _dialogSignals;
};

}  // namespace

void InstallTallLamp(engine::Container& scene) {
  scene.BindOnly<TraderExecutorStartDialog, IDiaryExecutor>();
  BindRadarMarker(scene, Kind::MarkerRadar4);
  BindExecutor(scene, {.Type = Kind::DoorLightHouseClose, .Dot = "Lighthouse"});
  scene.BindOnly<TraderExecutorDoorOpen, IDiaryExecutor>();
  BindExecutor(
      scene,
      {.Type = Kind::TraderDialog2, .Talk = "Interaction.TradeDialog2", .When = "EnterArea.TraderDialog"});
  scene.BindOnly<TraderExecutorCollect, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::CreateTraderChest, .Dot = "Lighthouse"});
  BindExecutor(scene, {.Type = Kind::TraderDialog3, .Talk = "Interaction.TradeDialog3"});
  BindExecutor(scene, {.Type = Kind::TraderBunker, .Dot = "TraderBunker"});
  BindExecutor(scene, {.Type = Kind::TraderOpenBunker, .Dot = "EnterTradeBunker"});
  BindExecutor(scene, {.Type = Kind::TraderBunkerRepaired, .Talk = "Interaction.TradeDialog4"});
  BindExecutor(scene, {.Type = Kind::TraderBusy});
  BindExecutor(scene, {.Type = Kind::LightHouseBunker, .Dot = "Lighthouse"});
  BindExecutor(
      scene,
      {.Type = Kind::TraderTalkStart, .Talk = "Interaction.TalkTraderKey", .When = "Start.Talk.Trader"});
  BindExecutor(
      scene,
      {.Type = Kind::TraderTalkStop, .Talk = "Interaction.TalkTraderStop", .When = "Stop.Talk.Trader"});
  BindExecutor(scene, {.Type = Kind::TurnOnNewTraderBunker});
  BindExecutor(scene, {.Type = Kind::TraderSchema1, .Dot = "Lighthouse"});
  BindExecutor(scene, {.Type = Kind::TraderSchemaDialog1, .Talk = "Interaction.Schema1"});
  BindExecutor(scene, {.Type = Kind::TraderChest, .Dot = "Lighthouse"});
  scene.BindOnly<TraderSchemaExecutorAddScheme, IDiaryExecutor>();
}

}  // namespace game::story
