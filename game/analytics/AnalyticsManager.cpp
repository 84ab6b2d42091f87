#include "game/analytics/AnalyticsManager.hpp"

#include "engine/storage/SettingsStore.hpp"
#include "game/core/D.hpp"

namespace game::analytics {

void AnalyticsManager::Initialize() {
  constexpr const char* kConversions = "conversions";
  const std::int64_t starts = _settings.GetNumber(kConversions) + 1;
  const bool isConversion = starts == 3;
  _settings.SetNumber(kConversions, isConversion ? 0 : starts);
  _settings.Commit();
  if (isConversion) _analytics.Send(engine::Channel::Metrics, "conversion");
}

void AnalyticsManager::Event(const std::string& value, const engine::EventValues& data) {
  _analytics.Send(engine::Channel::Metrics, value, data);
  core::D::Log("[Poldra] Send event", value);
}

}  // namespace game::analytics
