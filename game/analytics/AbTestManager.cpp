#include "game/analytics/AbTestManager.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"

namespace game::analytics {

core::AbTestGroupName AbTestManager::GetGroupForTest(const std::string& test) const {
  const auto found = std::ranges::find(_settings.tests, test, &AbTestSetting::AbTestValue::Name);
  if (found != _settings.tests.end()) return found->DefaultGroup;
  engine::LogError("AbTestSetting knows no trial " + test);
  return core::AbTestGroupName::NotRecognized;
}

}  // namespace game::analytics
