#include "game/bundles/DownloadEventsManager.hpp"

#include "engine/base/Text.hpp"
#include "game/analytics/AnalyticsManager.hpp"

namespace game::bundles {

void DownloadEventsManager::SendPercent(const char* event, float progress) {
  _analytics.Event(event, engine::Format("{0:D2}", static_cast<int>(progress * 100)));
}

void DownloadEventsManager::SendDownloadProgressEvent(float progress) {
  constexpr int kSteps = 5;
  const int step = static_cast<int>(progress * kSteps);
  if (step < 0 || step > kSteps || !_sent.insert(step).second) return;
  _analytics.Event("res.map.download", step == 0        ? "Start"
                                       : step == kSteps ? "Done"
                                                        : std::to_string(step * 100 / kSteps) + "%");
}

}  // namespace game::bundles
