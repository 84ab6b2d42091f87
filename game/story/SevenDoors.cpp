// The chapter in which the seventh container has to be blasted open, and the keeper of the oil wants back
// what was in it.
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/core/QuestNames.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/Cutscene.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/DiaryExecutor.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/story/Strangers.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/SpawningDropManagerForIsland.hpp"

namespace game::story {
namespace {

constexpr const char* kCrate = "DiaryCont";       // the crate with the can
constexpr const char* kPockets = "StoryBotDrop";  // the keeper's pockets, with his diary page in them

/// The container. Once blown open, it stays so on later visits.
class ContainerExplosion : public engine::Component {
 public:
  void Inject(const core::IDataService* data, const save::GameDataSaver* gameData) {
    _isOpen = (data && data->GetBool(DiaryExecutor::kIsBlown)) ||
              (gameData && gameData->Contain("repair.Explosion"));  // a save without `kIsBlown`
  }

  bool IsDestroyed() const { return _afterExplosion->IsActive(); }
  void SetFilmed(bool isFilmed) { _camera->SetActive(isFilmed); }
  void Show() {
    _particleExplosion->SetActive(true);
    ShowDestroyed();
  }
  void ShowDestroyed() {
    _beforeExplosion->SetActive(false);
    _afterExplosion->SetActive(true);
  }

 private:
  void OnCreated() override {
    if (_isOpen) ShowDestroyed();
  }

  engine::Ref<engine::Object> _particleExplosion, _beforeExplosion, _afterExplosion, _camera;
  bool _isOpen = false;
  FIELDS(ContainerExplosion, _particleExplosion, _beforeExplosion, _afterExplosion, _camera)
};
COMPONENT(ContainerExplosion)

/// Counts down and blows the container open, once in a life.
class ContainerExecutorExplosion : public IDiaryExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::ContainerExplosion; }
  void EnableAction(bool isEnable) override {
    constexpr int kFuse = 3;
    constexpr double kSmoke = 4;  // seconds
    const engine::Ref<ContainerExplosion> container = engine::World::Find<ContainerExplosion>();
    if (!isEnable || !container || container->IsDestroyed()) return;
    _dataService.SetBool(DiaryExecutor::kIsBlown, true);
    _dataService.Save(false);
    const auto crates = _boxes.GetAll(kCrate);
    for (const auto& crate : crates) crate->Owner().SetActive(true);
    _boxes.ChangeMarkers(crates);
    container->SetFilmed(true);
    _windows.Window<CutsceneManager, Cutscene>().Fire({.Count = kFuse,
                                                       .Begin = [=] { container->Show(); },
                                                       .Length = kSmoke,
                                                       .End = [=, this] { OnEnd(container); }});
  }

 private:
  void OnEnd(const engine::Ref<ContainerExplosion>& container) {
    if (container) {
      container->ShowDestroyed();
      container->SetFilmed(false);
    }
    _statisticsAdd.Fire("end.explosion", 1);
  }

  core::IDataService& _dataService = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  world::SpawningDropManagerForIsland& _boxes = engine::Bound();
};

class ContainerExecutorBots : public StrangerExecutor {
 public:
  ContainerExecutorBots() : StrangerExecutor(Kind::BotGenerator, "OilKeeper1") {
    auto& happened = engine::Bound<core::StatisticsHappened>();
    happened.Listen(this, &ContainerExecutorBots::OnArrived);
    happened.Listen(this, &ContainerExecutorBots::OnEmptied);
  }

 private:
  /// The keeper of the oil is heard first, and appears after the talk.
  void OnFindMarker(FindMarkerComponent&) override {
    constexpr float kComes = 1;  // seconds
    if (!_isEnable || IsEnable()) return;
    _dialogSignals.StartInstantly.Fire("Interaction.diary.container1");
    _placeBotGenerator.DeferredCreate("OilKeeper1", kComes, [this](const enemies::IEnemyManager* keeper) {
      Meet(keeper);
      _keeper = _bot;
    });
  }
  /// Removes the keeper's body once the player has taken his diary page and all the rest.
  void OnEmptied(const std::string& key, int) {
    if (key != std::string("close.drop.") + kPockets || !_keeper) return;
    if (_diary.StateOf(kPockets) == DiaryValueState::Taken) _dropContainerManager.Destroy(*_keeper);
  }
  /// Hides the crate with the can while the container is shut, or the can could be taken through the wall.
  /// Removes the can if the player has one or no longer needs it.
  void OnArrived(const std::string& key, int) {
    if (key != "island.arrived.1_13") return;
    const auto* const container = engine::World::Find<ContainerExplosion>();
    const bool isShut = container && !container->IsDestroyed();
    const bool isTaken =
        _backpacks.GetLargeBackpack()->Contains("Can") || _gameData.Contain("quest.end.BunkerDiary16"_quest);
    for (const auto& crate : _boxes.GetAll(kCrate)) {
      if (isShut) {
        _sceneMarkers.Delete(crate->Owner());
        crate->Owner().SetActive(false);
      }
      const auto contents = _dropContainerManager.Get(crate->Owner());
      if (items::Cell* const can = isTaken && contents ? contents->ItemsToDrop->Find("Can") : nullptr)
        can->Reset();
    }
  }

  DialogSignals _dialogSignals;
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  world::DropContainerManager& _dropContainerManager = engine::Bound();
  const DiaryManager& _diary = engine::Bound();
  const world::SpawningDropManagerForIsland& _boxes = engine::Bound();
  const save::GameDataSaver& _gameData = engine::Bound();
  hud::SceneMarkerSystem& _sceneMarkers = engine::Bound();
  engine::Ref<engine::Object> _keeper;  // alive or dead
};

}  // namespace

void InstallSevenDoors(engine::Container& scene) {
  ui::BindWindow<SkipWindow, CutsceneManager>(scene, "SkipWindow");
  scene.BindOnly<ContainerExecutorExplosion, IDiaryExecutor>();
  scene.BindOnly<ContainerExecutorBots, IDiaryExecutor>();
  BindRadarMarker(scene, Kind::MarkerRadar3);
  BindExecutor(scene, {.Type = Kind::SetMarkerDropWithCan, .Dot = "Lighthouse"});
}

}  // namespace game::story
