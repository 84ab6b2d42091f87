// The chapter of the radio tower: a gate, a generator, and the second half of a word.
#include "game/story/Chapters.hpp"
#include "game/story/Cutscene.hpp"
#include "game/story/Executors.hpp"
#include "game/story/SwingingDoors.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::story {
namespace {

/// Shows how the gate opens, once the generator runs.
class RTExeGeneratorRepaired : public PlainExecutor {
 public:
  RTExeGeneratorRepaired() { Row = {.Type = Kind::RTGateRepaired, .Dot = "Lighthouse"}; }

 private:
  void OnFindMarker(FindMarkerComponent& marker) override {
    constexpr double kLength = 3;  // seconds
    const engine::Ref<OpenRadioTowerGate> gate = marker.Owner().Find<OpenRadioTowerGate>();
    if (!_isEnable || !gate || gate->IsOpen()) return;
    gate->SetFilmed(true);
    _windows.Window<CutsceneManager, Cutscene>().Fire(
        {.Begin = [=] { gate->Show(); }, .Length = kLength, .End = [=] { OnEnd(gate); }});
  }
  static void OnEnd(const engine::Ref<OpenRadioTowerGate>& gate) {
    if (!gate) return;
    gate->Show();
    gate->SetFilmed(false);
  }

  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace

void InstallLastWord(engine::Container& scene) {
  BindExecutor(scene, {.Type = Kind::RadioTowerGate, .Dot = "Lighthouse"});
  BindExecutor(scene, {.Type = Kind::RadioGenerator, .Dot = "Lighthouse"});
  scene.BindOnly<RTExeGeneratorRepaired, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::LastWord, .Talk = "Talk.LastWord", .Speaker = Kind::LastWord});
}

}  // namespace game::story
