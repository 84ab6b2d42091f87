// The radio tower: a gate, a generator, and the second half of a word.
#include "game/story/Chapters.hpp"
#include "game/story/Executors.hpp"
#include "game/story/SwingingDoors.hpp"

namespace game::story {
namespace {

/// The generator runs, and the gate stands open from now on.
class RTExeGeneratorRepaired : public PlainExecutor {
 public:
  RTExeGeneratorRepaired() { Row = {.Type = Kind::RTGateRepaired, .Dot = "Lighthouse"}; }

 private:
  void OnFindMarker(FindMarkerComponent& marker) override {
    auto* const gate = marker.Owner().Find<OpenRadioTowerGate>();
    if (_isEnable && gate) gate->Show();
  }
};

}  // namespace

void InstallLastWord(engine::Container& scene) {
  BindExecutor(scene, {.Type = Kind::RadioTowerGate, .Dot = "Lighthouse"});
  BindExecutor(scene, {.Type = Kind::RadioGenerator, .Dot = "Lighthouse"});
  scene.BindOnly<RTExeGeneratorRepaired, IDiaryExecutor>();
}

}  // namespace game::story
