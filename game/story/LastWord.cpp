// The radio tower: a gate, a generator, and the second half of a word.
#include "game/story/Chapters.hpp"
#include "game/story/Executors.hpp"

namespace game::story {

void InstallLastWord(engine::Container& scene) {
  BindExecutor(scene, {.Type = Kind::RadioTowerGate, .Dot = "Lighthouse"});
  BindExecutor(scene, {.Type = Kind::RadioGenerator, .Dot = "Lighthouse"});
  BindExecutor(scene, {.Type = Kind::RTGateRepaired, .Dot = "Lighthouse"});
}

}  // namespace game::story
