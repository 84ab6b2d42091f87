// The chapter in which a plane that lacks a few things is mended, and stolen before its owner has flown it.
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/Storage.hpp"
#include "game/player/MovementController.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/Cutscene.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/StolenPlane.hpp"
#include "game/story/Strangers.hpp"

namespace game::story {
namespace {

/// Turns a player who has mended the plane to its propeller, once.
class UnknownExecutorSelectPlane : public PlainExecutor {
 public:
  UnknownExecutorSelectPlane() { Row = {.Type = Kind::SelectPlane, .Dot = "AirplaneBroken"}; }
  void EnableAction(bool isEnable) override {
    PlainExecutor::EnableAction(isEnable);
    if (!isEnable && !_gameData.Contain(kMended)) _shading->ShowShading([this] { Look(); }, false);
  }

 private:
  void Look() {
    constexpr float kTurn = 0.75f;  // seconds
    _gameData.Add(kMended);
    const auto* const plane = engine::World::Find<PlaneModificatorView>();
    const engine::Object* const screw = plane ? plane->Owner().At("SmallPlane/Screw") : nullptr;
    if (screw) _lookAt.Fire(screw->Position(), kTurn);
  }

  static constexpr const char* kMended = "change.plane.now";
  save::GameDataSaver& _gameData = engine::Bound();
  engine::Ref<hud::Shading> _shading = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
};

/// Shows the theft of the plane, at most once in a scene.
class PlaneHijackedPlaneVideoExecutor2 : public IDiaryExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::ShowPlaneVideo; }
  void EnableAction(bool isEnable) override {
    const engine::Ref<FindMarkerComponent> place = _getterForFindMarkers.Get(Type());
    if (!isEnable || !place || _isShow) return;
    _shading->ShowShading(
        [this, place] {
          if (place && !std::exchange(_isShow, true)) Play(place->Owner());
        },
        false);
  }

 private:
  void Play(engine::Object& place) {
    for (auto* const plane : engine::World::FindAll<PlaneModificatorView>())
      plane->Show(PlaneState::Hijacked);
    engine::Object& film =
        engine::Instantiate(_container, *engine::FindTemplate("Films/StolenPlane"), &place);
    const engine::Ref<PlaneHijackedShowVideo2> video = film.Find<PlaneHijackedShowVideo2>();
    video->SetCloth(Worn());
    _windows.Window<CutsceneManager, Cutscene>().Fire(
        {.Length = video->Length(), .End = [this, video] { OnEnd(*video); }});
  }
  std::vector<std::string> Worn() const {
    std::vector<std::string> worn;
    for (const items::CellRef& cell : _equipment.Cells())
      if (cell->Thing()) worn.push_back(cell->Thing()->GetUid());
    return worn;
  }
  void OnEnd(const PlaneHijackedShowVideo2& video) {
    _movement.SetPositionAndLookAt(video.GetPositionForPlayer(), video.GetSeePointForPlayer(), 0.1f);
    video.Owner().DestroyNow();
    // The oil has burnt with the plane.
    if (_backpacks.GetLargeBackpack()->Contains(kOil)) _removeItem.Fire(kOil, 1, "PlaneHijacked");
    _statisticsAdd.Fire("plane.video.showed", 1);
    _dialogSignals.StartInstantly.Fire("Interaction.plane_flewaway");
  }

  static constexpr const char* kOil = "Can";
  GetterForFindMarkers& _getterForFindMarkers = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  core::RemoveItem& _removeItem = engine::Bound();
  engine::Container& _container = engine::Bound();
  engine::Ref<hud::Shading> _shading = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  player::MovementController& _movement = engine::Bound();
  const items::IStorage& _equipment = engine::Bound("equipment");
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  DialogSignals _dialogSignals;
  bool _isShow = false;
};

/// The robber, who has jumped out of the plane. A dot leads to him.
class PlaneHijackedCreateBots : public StrangerExecutor {
 public:
  PlaneHijackedCreateBots() : StrangerExecutor(Kind::CreateBotsForPlane, "PlaneRobber1") {}

 private:
  void OnFindMarker(FindMarkerComponent& marker) override {
    constexpr float kAbove = 1.5f, kNearest = 15, kFarthest = 100;  // metres
    const bool isNew = !IsEnable();
    StrangerExecutor::OnFindMarker(marker);
    if (isNew && _bot) _dotMarkerCreator.CreateMarker(*_bot, kAbove, kNearest, kFarthest);
  }
  void OnStatistics(const std::string& key) override {
    if (key == "kill.Bot" && _bot) _dotMarkerCreator.RemoveMarker(*_bot);
    StrangerExecutor::OnStatistics(key);
  }

  enemies::IDotMarkerCreator& _dotMarkerCreator = engine::Bound();
};

}  // namespace

void InstallShortRunway(engine::Container& scene) {
  scene.Bind<MovingCameraManager, IMovingCamera>();
  scene.Bind<PlaneModificatorManager>().AtStart();
  BindRadarMarker(scene, Kind::MarkerRadar2);
  scene.BindOnly<UnknownExecutorSelectPlane, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::MarkerPlane, .Dot = "Lighthouse"});
  BindExecutor(scene, {.Type = Kind::StartVideoArea, .Dot = "Lighthouse"});
  scene.BindOnly<PlaneHijackedPlaneVideoExecutor2, IDiaryExecutor>();
  scene.BindOnly<PlaneHijackedCreateBots, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::PlaneIslandNewspaper});
}

}  // namespace game::story
