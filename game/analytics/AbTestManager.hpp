// Which group of players this one belongs to in each trial.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Asset.hpp"
#include "game/core/AbTestGroupName.hpp"

namespace game::analytics {

/// Players divide among the groups of a trial. Each has one group so far, so nothing is drawn.
struct AbTestSetting {
  struct AbTestValue {
    std::string Name;
    core::AbTestGroupName DefaultGroup = core::AbTestGroupName::NotRecognized;
    FIELDS(AbTestValue, Name, DefaultGroup)
  };

  std::vector<AbTestValue> tests;
  FIELDS(AbTestSetting, tests)
};

class AbTestManager {
 public:
  core::AbTestGroupName GetGroupForTest(const std::string& test) const;

 private:
  const AbTestSetting& _settings = engine::Asset<AbTestSetting>("AbTestSetting");
};

}  // namespace game::analytics
