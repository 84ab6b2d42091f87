// Further analytics services. Each gets only some of the events.
#pragma once

#include <string>
#include <vector>

#include "engine/container/Bound.hpp"
#include "engine/services/Analytics.hpp"

namespace engine {
class SettingsStore;
}

namespace game::analytics {

/// Sends how far players come to the service that knows which advertisement brought them.
class AttributionController {
 public:
  void SendTutorialDone();  // once for each installation
  void SendLevelUp(const std::string& level);
  void SendIslandVisit(const std::string& counter);
  void SendBuild(const std::string& building);
  void SendCrafting(const std::string& item);
  void SendVideoShowed(const std::string& counter);

 private:
  void SendEvent(const std::string& event, const std::string& parameter, const std::string& value);

  engine::Analytics& _analytics = engine::Bound();
  engine::SettingsStore& _settings = engine::Bound();
};

/// Sends events to the analytics of the social network.
class SocialAnalytics : public engine::Alive {
 public:
  SocialAnalytics();

  void SendEvent(const std::string& event);
  // The next two do nothing before the service has started.
  void SendEvent(const std::string& event, engine::EventValues values);
  void SendEvent(const std::string& event, const std::string& value);
  void SendEventPurchases(double priceAmount, const std::string& priceCurrency, const std::string& contentId,
                          int numItems, const std::string& contentType);
  void LogAchievedLevelEvent(int level);
  void LogCompletedTutorialEvent(bool success, const std::string& contentId);
  void LogUnlockAchievementEvent(const std::string& description);

 private:
  engine::Analytics& _analytics = engine::Bound();
  bool _isInitialized = false;
};

/// Sends events to analytics that become ready some time after the start. Earlier events wait for that.
class MobileAnalyticsManager : public engine::Alive {
 public:
  MobileAnalyticsManager();

  void SendEvent(const std::string& event);

 private:
  void OnReady(bool isAvailable);

  engine::Analytics& _analytics = engine::Bound();
  bool _isInit = false;
  std::vector<std::string> _cachedEvents;
};

}  // namespace game::analytics
