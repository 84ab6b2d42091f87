// A plane that lacks a few things is mended, and stolen before its owner has flown it.
#include "engine/scene/Tween.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/Strangers.hpp"

namespace game::story {
namespace {

/// The plane takes off with somebody else in it.
class PlaneHijackedPlaneVideoExecutor2 : public IDiaryExecutor {
 public:
  TypeDiaryExecutors Type() const override { return Kind::ShowPlaneVideo; }
  void EnableAction(bool isEnable) override {
    constexpr double kFlight = 9;  // seconds
    if (!isEnable) return;
    engine::Later(kFlight, [this] {
      _statisticsAdd.Fire("plane.video.showed", 1);
      _dialogSignals.StartInstantly.Fire("Interaction.plane_flewaway");
    });
  }

 private:
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  DialogSignals _dialogSignals;
};

class PlaneHijackedCreateBots : public StrangerExecutor {
 public:
  PlaneHijackedCreateBots() : StrangerExecutor(Kind::CreateBotsForPlane, "PlaneRobber1") {}
};

}  // namespace

void InstallShortRunway(engine::Container& scene) {
  BindRadarMarker(scene, Kind::MarkerRadar2);
  BindExecutor(scene, {.Type = Kind::SelectPlane, .Dot = "AirplaneBroken"});
  BindExecutor(scene, {.Type = Kind::MarkerPlane, .Dot = "Lighthouse"});
  BindExecutor(scene, {.Type = Kind::StartVideoArea, .Dot = "Lighthouse"});
  scene.BindOnly<PlaneHijackedPlaneVideoExecutor2, IDiaryExecutor>();
  scene.BindOnly<PlaneHijackedCreateBots, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::PlaneIslandNewspaper});
}

}  // namespace game::story
