// The seventh container has to be blasted open, and the keeper of the oil wants back what was in it.
#include "game/story/Chapters.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/Strangers.hpp"

namespace game::story {
namespace {

class ContainerExecutorBots : public StrangerExecutor {
 public:
  ContainerExecutorBots() : StrangerExecutor(Kind::BotGenerator, "OilKeeper1") {}

 private:
  void OnFindMarker(FindMarkerComponent& marker) override {
    if (_isEnable) _dialogSignals.Start.Fire("Interaction.diary.container1");
    StrangerExecutor::OnFindMarker(marker);
  }

  DialogSignals _dialogSignals;
};

}  // namespace

void InstallSevenDoors(engine::Container& scene) {
  BindExecutor(scene, {.Type = Kind::ContainerExplosion});
  scene.BindOnly<ContainerExecutorBots, IDiaryExecutor>();
  BindRadarMarker(scene, Kind::MarkerRadar3);
  BindExecutor(scene, {.Type = Kind::SetMarkerDropWithCan, .Dot = "Lighthouse"});
}

}  // namespace game::story
