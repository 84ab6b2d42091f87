// Tells the analytics how downloads go.
#pragma once

#include <set>
#include <string>

#include "engine/container/Bound.hpp"

namespace game::analytics {
class AnalyticsManager;
}

namespace game::bundles {

/// `progress` is how far the download is, from 0 to 1.
class DownloadEventsManager {
 public:
  void SendEventNoInternet(float progress) { SendPercent("res.map.internet.need", progress); }
  void SendEventNormalInternet(float progress) { SendPercent("res.map.internet.done", progress); }
  void SendEventNotEnoughSpace(float progress) { SendPercent("res.map.download.notEnoughSpace", progress); }
  void SendEventCancelDownload(float progress) { SendPercent("res.map.download.canceled", progress); }
  void SendEventFailedDownload(float progress) { SendPercent("res.map.download.failed", progress); }
  /// Sends an event for each fifth of the download, and each only once in a scene.
  void SendDownloadProgressEvent(float progress);

 private:
  void SendPercent(const char* event, float progress);

  analytics::AnalyticsManager& _analytics = engine::Bound();
  std::set<int> _sent;
};

}  // namespace game::bundles
