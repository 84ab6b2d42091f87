#include "game/progression/LevelSetter.hpp"

#include "engine/scene/Describe.hpp"

namespace game::progression {

COMPONENT(LevelSetter)

void LevelSetter::Set(int level, int currentExp, int expForLevel) {
  _levelText->SetText(std::to_string(level));
  _levelSlider->Fill = expForLevel > 0 ? static_cast<float>(currentExp) / static_cast<float>(expForLevel) : 1;
}

}  // namespace game::progression
