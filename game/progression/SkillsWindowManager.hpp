// Where the player learns skills.
#pragma once

#include "engine/base/Log.hpp"

namespace game::progression {

class SkillsWindowManager {
 public:
  /// The first skill has been learnt.
  bool IsSkillTutorDone() const {
    engine::NotBuilt("skills");
    return false;
  }
};

}  // namespace game::progression
