// The chapter in which the queen's barricade is blown up, and she writes a letter.
#include "game/player/MovementController.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/Cutscene.hpp"
#include "game/story/Executors.hpp"

namespace game::story {
namespace {

/// Blows up the barricade. The blast throws the player aside.
class HangarExecutorTrashRemove : public IDiaryExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::HangarTrashRemove; }
  void EnableAction(bool isEnable) override {
    constexpr double kSmoke = 3;  // seconds
    const engine::Ref hangar = dynamic_cast<FindAdvancedMarkerComponent*>(_getterForFindMarkers.Get(Type()));
    if (std::exchange(_isEnable, isEnable) || !isEnable || !hangar) return;
    _windows.Window<CutsceneManager, Cutscene>().Fire({.Begin = [this, hangar] { Turn(*hangar); },
                                                       .Length = kTurn + kSmoke,
                                                       .End = [this, hangar] { Land(*hangar); },
                                                       .IsFilmed = false});
  }

 private:
  /// Turns the player to the barricade before the blast, since he may be looking elsewhere.
  void Turn(FindAdvancedMarkerComponent& hangar) {
    _lookAt.Fire(hangar.Get("Explosion")->Position(), kTurn);
    engine::Later(hangar, kTurn, [this, &hangar] { Explode(hangar); });
  }
  void Explode(const FindAdvancedMarkerComponent& hangar) {
    constexpr float kShock = 0.25f, kFlight = 0.75f;  // seconds
    engine::Object& blast = *hangar.Get("Explosion");
    if (blast.IsActive()) return;  // the player has skipped the scene
    blast.SetActive(true);
    const glm::vec3 landing = hangar.Get("Player")->Position();
    _lookAt.Fire(_player->Position() + blast.Position() - landing, kShock + kFlight);  // to face the blast
    engine::Tween(*_player).Move(landing, kFlight).After(kShock);
  }
  void Land(const FindAdvancedMarkerComponent& hangar) {
    hangar.Get("Explosion")->SetActive(true);
    engine::StopTweens(*_player);
    _player->SetPosition(hangar.Get("Player")->Position());
    _statisticsAdd.Fire("diary.show.after.explosion", 1);
  }

  static constexpr float kTurn = 0.6f;  // seconds
  GetterForFindMarkers& _getterForFindMarkers = engine::Bound();
  engine::Ref<player::Movement> _player = engine::Bound<player::Movement*>();
  core::PlayerLookAt& _lookAt = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  bool _isEnable = false;
};

/// Lets the queen write her letter after the talk with her, while the screen is dark.
class HangarExeCreateNote : public BaseExecutorWaitStatistics {
 public:
  TypeDiaryExecutors Type() const override { return Kind::CreateHangarNote; }

 private:
  void OnStatistics(const std::string& key) override {
    if (key == "Dialog79.done")
      _shading->ShowShading([this] { _statisticsAdd.Fire("Create.HangarNote", 1); }, false);
  }

  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  engine::Ref<hud::Shading> _shading = engine::Bound();
};

}  // namespace

void InstallBigShed(engine::Container& scene) {
  BindRadarMarker(scene, Kind::MarkerRadar6);
  BindExecutor(scene, {.Type = Kind::HangarTrashLongUnlock, .Dot = "HangarTrash"});
  scene.BindOnly<HangarExecutorTrashRemove, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::QueenTalk, .Dot = "QueenTalk"});
  BindExecutor(scene,
               {.Type = Kind::QueenDialog, .Talk = "Interaction.QueenBlack", .Speaker = Kind::QueenDialog});
  scene.BindOnly<HangarExeCreateNote, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::HangarNote});
}

}  // namespace game::story
