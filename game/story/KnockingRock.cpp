// The chapter in which the radar calls, something knocks behind a steel door, and at home lies a boat that
// nobody came in.
#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/scene/Tween.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/core/QuestNames.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/StorySignals.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/PathwaySignals.hpp"
#include "game/player/Interactions.hpp"
#include "game/quests/FlyingFinger.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/startup/MusicPlayer.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/Executors.hpp"
#include "game/world/InteractionManager.hpp"
#include "game/world/SpawningDropManagerForIsland.hpp"

namespace game::story {
namespace {

constexpr const char* kCard = "KeyCard";                  // also the uid of the coats that may hold the card
constexpr const char* kAnswered = "bunker.radar.marker";  // the radar below the rock was answered

/// A sound that comes from the marked object while the executor is on.
class SoundExecutor : public BaseExecutorSwitcherFindMarker {
 protected:
  void OnFindMarker(FindMarkerComponent& marker) override {
    if (auto* const sound = dynamic_cast<SoundFindMarkerComponent*>(&marker)) return sound->Play(_isEnable);
    engine::LogError(marker.Owner().Name() + " is to be heard and has no SoundFindMarkerComponent");
  }
};

/// The dove's radar beeps until the player uses the radar, opens the map or lands on the island that calls,
/// and never again once the radar below the rock was answered. Meanwhile background sounds are quieter.
class BunkerExecutorPiPiRadar : public SoundExecutor {
 public:
  BunkerExecutorPiPiRadar() {
    engine::Bound<core::OpenStation>().Listen(this, &BunkerExecutorPiPiRadar::OnStation);
  }
  TypeDiaryExecutors Type() const override { return Kind::PiPiRadar; }
  void EnableAction(bool isEnable) override {
    SoundExecutor::EnableAction(isEnable && !_gameData.Contain("quest.end.BunkerDiary5"_quest));
    if (!_isEnable && _music) _music->SetRandomSoundQuieter(1);
  }

 private:
  void OnFindMarker(FindMarkerComponent& marker) override {
    constexpr float kBesideIt = 0.5f;
    SoundExecutor::OnFindMarker(marker);
    if (_isEnable && _music) _music->SetRandomSoundQuieter(kBesideIt);
  }
  void OnStation(const stations::UIStationComponent& station) {
    if (_isEnable && station.Station == "Radar") _executors.Fire(Type(), false);
  }

  DiaryExecutorSignal& _executors = engine::Bound();
  const save::GameDataSaver& _gameData = engine::Bound();
  engine::Ref<startup::MusicPlayer> _music = engine::Bound();
};

/// Somebody knocks behind the door until the card for the door is found. Then the coats lose their marks.
class BunkerExecutorKnockDoor : public SoundExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::KnockKnockDoor; }
  void EnableAction(bool isEnable) override {
    SoundExecutor::EnableAction(isEnable);
    if (isEnable) return;
    for (const auto& coat : _boxes.GetAll(kCard)) _marks.Delete(coat->Owner());
  }

 private:
  const world::SpawningDropManagerForIsland& _boxes = engine::Bound();
  hud::SceneMarkerSystem& _marks = engine::Bound();
};

/// While on, the bunker's door has a dot. During its first quest the player can also open it from farther
/// away.
class BunkerExecutorSelectDoor : public PlainExecutor {
 public:
  BunkerExecutorSelectDoor() { Row = {.Type = Kind::SelectDoor, .Dot = "Bunker1"}; }
  void EnableAction(bool isEnable) override {
    PlainExecutor::EnableAction(isEnable);
    _door.EnableActivity(isEnable);
  }

 private:
  player::InteractionForBunkerDoor& _door = engine::Bound();
};

/// The card for the door is in one of the island's coats. Dots mark the coats until they are searched. Once
/// the door is open, empty coats are hidden.
class BunkerExecutorCreateDrop : public IDiaryExecutor {
 public:
  BunkerExecutorCreateDrop() {
    _boxes.OnCreateDrop.Listen(this, &BunkerExecutorCreateDrop::OnCreateDrop);
    engine::Bound<core::CloseDropContainer>().Listen(this, &BunkerExecutorCreateDrop::OnCloseDropContainer);
  }
  TypeDiaryExecutors Type() const override { return Kind::CreateDrop; }
  void EnableAction(bool isEnable) override {
    if (isEnable && HasCard()) return;
    _isEnable = isEnable;
    isEnable ? ChangeMarkers() : Hide();
  }

 private:
  void OnCreateDrop() {
    if (_gameData.Contain("repair.Bunker1")) return Hide();
    OnlyOneKeyCardMake();
    ChangeMarkers();
  }
  /// Leaves the card in one of the coats, by chance, or in none when the player has it already.
  void OnlyOneKeyCardMake() {
    std::vector<items::Cell*> cards = Cards();
    if (!cards.empty() && !HasCard()) std::erase(cards, engine::Chance().Any(cards));
    for (items::Cell* const card : cards) card->Reset();
    for (const auto& coat : _boxes.GetAll(kCard))
      if (const auto box = _containers.Get(coat->Owner())) box->StoodEmpty = box->ItemsToDrop->IsEmpty();
  }
  void ChangeMarkers() {
    if (_isEnable && !HasCard()) _boxes.ChangeMarkers(_boxes.GetAll(kCard));
  }
  /// Takes the cards away, and hides all empty coats.
  void Hide() {
    for (items::Cell* const card : Cards()) card->Reset();
    for (const auto& coat : _boxes.GetAll(kCard)) {
      const auto box = _containers.Get(coat->Owner());
      coat->Owner().SetActive(box && !box->ItemsToDrop->IsEmpty());
    }
  }
  void OnCloseDropContainer(engine::Object* object, world::Container& box) {
    if (box.Uid != kCard) return;
    for (const auto& coat : _boxes.GetAll(kCard)) {
      const bool isThis = &coat->Owner() == object;
      if (HasCard() || (isThis && !box.ItemsToDrop->Find(kCard)))
        _boxes.ChangeMarkerToOrdinary(*coat);
      else if (isThis && _isEnable)
        _boxes.ChangeMarkers({coat});  // the card is still in this coat
    }
  }
  std::vector<items::Cell*> Cards() const {
    std::vector<items::Cell*> cards;
    for (const auto& coat : _boxes.GetAll(kCard))
      if (const auto box = _containers.Get(coat->Owner()))
        for (const items::CellRef& cell : box->ItemsToDrop->Cells())
          if (cell->Contains(kCard)) cards.push_back(cell.get());
    return cards;
  }
  bool HasCard() const { return _backpacks.GetLargeBackpack()->Contains(kCard); }

  world::SpawningDropManagerForIsland& _boxes = engine::Bound();
  const world::DropContainerManager& _containers = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  const save::GameDataSaver& _gameData = engine::Bound();
  bool _isEnable = false;
};

class BunkerExecutorShowMoveKeyCard : public IDiaryExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::ShowMoveKeyCard; }
  void EnableAction(bool isEnable) override { _finger.Fire("MoveKeyCard", isEnable); }

 private:
  quests::FlyingFingerSignal& _finger = engine::Bound();
};

/// Asks a player who walks into the pipe whether he wants to leave, as at the shore.
class BunkerExeWaterForExit : public PlainExecutor {
 public:
  BunkerExeWaterForExit() { Row = {.Type = Kind::WaterExit}; }

 private:
  void OnStatistics(const std::string& key) override {
    if (key == "EnterArea.WaterExit") _goHome.Fire();
  }

  core::GoHomeDove& _goHome = engine::Bound();
};

/// The radar below the rock calls until the player answers it.
class GhostExecutorBunkerRadarMarker : public SoundExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::MarkerBunkerRadar; }

 private:
  void OnFindMarker(FindMarkerComponent& marker) override {
    SoundExecutor::OnFindMarker(marker);
    auto* const radar = marker.Owner().Find<world::InteractionObjectComponent>();
    if (radar && _isEnable)
      radar->Born();
    else if (radar)
      _interactions.EndObjectInteraction(*radar);
    else if (_isEnable)
      engine::LogError("Где же ты, где интерактион объект");
  }
  void OnStatistics(const std::string& key) override {
    if (key == kAnswered) _executors.Fire(Type(), false);
  }

  world::InteractionManager& _interactions = engine::Bound();
  DiaryExecutorSignal& _executors = engine::Bound();
};

/// An empty boat lies beside the dove until the player sails on.
class GhostExecutorCreateBoat : public IDiaryExecutor {
 public:
  GhostExecutorCreateBoat() {
    engine::Bound<core::StatisticsHappened>().Listen(this, &GhostExecutorCreateBoat::OnStatistics);
    engine::Bound<construction::BuildNow>().Listen(this, &GhostExecutorCreateBoat::OnBuildNow);
    engine::Bound<map::PathCreated>().Listen(this, &GhostExecutorCreateBoat::OnPathCreated);
  }
  TypeDiaryExecutors Type() const override { return Kind::CreateBoat; }
  void EnableAction(bool isEnable) override {
    _isEnable = isEnable;
    if (!isEnable) return;
    _statisticsAdd.Fire(kAnswered, 1);
    BuildSoon();
  }

 private:
  void OnStatistics(const std::string& key, int) {
    if (key == "home.arrived" && _isEnable) BuildSoon();
    if (key == "exit.on.map") Take();
  }
  void OnPathCreated(map::PathOwner owner, core::MapPoint) {
    if (owner == map::PathOwner::PlayerDove) Take();
  }
  /// Takes away a boat that was stored with the dove, if the story no longer needs it.
  void OnBuildNow(engine::Object&, const construction::NewBuildValue& value) {
    if (value.Uid != kBoat || _isEnable) return;
    engine::Later(kMoment, [this] {
      if (!_isEnable) Take();
    });
  }
  void BuildSoon() {
    constexpr double kLook = 2.5;  // seconds
    engine::Later(kMoment, [this] {
      if (!_isEnable || _place->Value() != core::PositionType::Anchor) return;
      Build();
      engine::Later(kLook, [this] { _statisticsAdd.Fire("show.GhostDiary2", 1); });
    });
  }
  void Build() {
    constexpr float kBeside = 1.5f;  // metres
    const float away = _size.GetDoveRadius() + kBeside;
    const glm::vec3 place(away, 0, away);
    _lookAt.Fire(place, 1);
    if (!Find()) _dove.Build({.Uid = kBoat, .Position = place});
  }
  void Take() {
    if (const auto boat = Find()) _dove.Destroy(*boat);
  }
  std::optional<int> Find() const {
    for (const auto& building : _dove.GetAllBuildings())
      if (building.Value->Uid == kBoat) return building.Value->InstanceId;
    return std::nullopt;
  }

  static constexpr const char* kBoat = "GhostBoat";
  static constexpr double kMoment = 1;  // seconds
  construction::INewBuild& _dove = engine::Bound();
  const construction::NewBuildProxyHelper& _size = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  bool _isEnable = false;
};

}  // namespace

void InstallKnockingRock(engine::Container& scene) {
  scene.BindOnly<BunkerExecutorPiPiRadar, IDiaryExecutor>();
  BindRadarMarker(scene, Kind::MarkerRadar);
  scene.BindOnly<BunkerExecutorKnockDoor, IDiaryExecutor>();
  scene.BindOnly<BunkerExecutorSelectDoor, IDiaryExecutor>();
  scene.BindOnly<BunkerExecutorCreateDrop, IDiaryExecutor>();
  scene.BindOnly<BunkerExecutorShowMoveKeyCard, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::ChangeMarkerBunker1Door, .Dot = "Bunker1Open"});
  scene.BindOnly<BunkerExeWaterForExit, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::BunkerNote});
  scene.BindOnly<GhostExecutorBunkerRadarMarker, IDiaryExecutor>();
  scene.BindOnly<GhostExecutorCreateBoat, IDiaryExecutor>();
}

}  // namespace game::story
