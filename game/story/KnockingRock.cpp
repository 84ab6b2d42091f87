// The radar calls, something knocks behind a steel door, and at home lies a boat that nobody came in.
#include <algorithm>

#include "engine/scene/Tween.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/player/Interactions.hpp"
#include "game/quests/FlyingFinger.hpp"
#include "game/startup/MusicPlayer.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/Executors.hpp"

namespace game::story {
namespace {

/// Beeps until somebody goes where it calls from. The other sounds step back.
class BunkerExecutorPiPiRadar : public BaseExecutorSwitcherFindMarker {
 public:
  TypeDiaryExecutors Type() const override { return Kind::PiPiRadar; }
  void EnableAction(bool isEnable) override {
    BaseExecutorSwitcherFindMarker::EnableAction(isEnable);
    if (!isEnable && _music) _music->SetRandomSoundQuieter(1);
  }

 private:
  void OnFindMarker(FindMarkerComponent& marker) override {
    constexpr float kBesideIt = 0.5f;
    auto* const sound = dynamic_cast<SoundFindMarkerComponent*>(&marker);
    if (!sound) return;
    sound->Play(_isEnable);
    if (_isEnable && _music) _music->SetRandomSoundQuieter(kBesideIt);
  }

  engine::Ref<startup::MusicPlayer> _music = engine::Bound();
};

/// The door can be opened from some way off, and wears the story's dot.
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

class BunkerExecutorShowMoveKeyCard : public IDiaryExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::ShowMoveKeyCard; }
  void EnableAction(bool isEnable) override { _finger.Fire("MoveKeyCard", isEnable); }

 private:
  quests::FlyingFingerSignal& _finger = engine::Bound();
};

/// An empty boat lies beside the dove until the player sails on.
class GhostExecutorCreateBoat : public IDiaryExecutor {
 public:
  GhostExecutorCreateBoat() {
    engine::Bound<core::StatisticsHappened>().Listen(this, &GhostExecutorCreateBoat::OnStatistics);
  }
  TypeDiaryExecutors Type() const override { return Kind::CreateBoat; }
  void EnableAction(bool isEnable) override {
    _isEnable = isEnable;
    if (isEnable) BuildSoon();
  }

 private:
  void OnStatistics(const std::string& key, int) {
    if (key == "home.arrived" && _isEnable) BuildSoon();
    if (key == "exit.on.map") Take();
  }
  void BuildSoon() {
    constexpr double kMoment = 1, kLook = 2.5;  // seconds
    engine::Later(kMoment, [this] {
      if (!_isEnable || _position.PlayerPosition().State() != core::PositionType::Anchor) return;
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
  construction::INewBuild& _dove = engine::Bound();
  const construction::NewBuildProxyHelper& _size = engine::Bound();
  map::PlayerPositionManager& _position = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  bool _isEnable = false;
};

}  // namespace

void InstallKnockingRock(engine::Container& scene) {
  scene.BindOnly<BunkerExecutorPiPiRadar, IDiaryExecutor>();
  BindRadarMarker(scene, Kind::MarkerRadar);
  BindExecutor(scene, {.Type = Kind::KnockKnockDoor});
  scene.BindOnly<BunkerExecutorSelectDoor, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::CreateDrop});
  scene.BindOnly<BunkerExecutorShowMoveKeyCard, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::ChangeMarkerBunker1Door});
  BindExecutor(scene, {.Type = Kind::WaterExit});
  BindExecutor(scene, {.Type = Kind::BunkerNote});
  BindExecutor(scene, {.Type = Kind::MarkerBunkerRadar});
  scene.BindOnly<GhostExecutorCreateBoat, IDiaryExecutor>();
}

}  // namespace game::story
