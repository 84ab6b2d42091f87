// Sends what the game tells of itself.
#pragma once

#include "engine/services/Analytics.hpp"
#include "game/core/D.hpp"

namespace game::analytics {

class AnalyticsManager {
 public:
  explicit AnalyticsManager(engine::Analytics& analytics) : _analytics(analytics) {}

  void Event(const std::string& value, const engine::EventValues& data = {}) {
    _analytics.Send(engine::Channel::Metrics, value, data);
    core::D::Log("[Poldra] Send event", value);
  }

 private:
  engine::Analytics& _analytics;
};

}  // namespace game::analytics
