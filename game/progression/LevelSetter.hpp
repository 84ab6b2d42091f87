// Shows a level and the progress to the next one. No template uses this at present.
#pragma once

#include "engine/interface/Controls.hpp"

namespace game::progression {

class LevelSetter : public engine::Component {
 public:
  void Set(int level, int currentExp, int expForLevel);

 private:
  engine::Ref<engine::Label> _levelText;
  engine::Ref<engine::Image> _levelSlider;
  FIELDS(LevelSetter, _levelText, _levelSlider)
};

}  // namespace game::progression
