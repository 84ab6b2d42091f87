// What the analytics are told of the game, one operation for each event.
#pragma once

#include "game/analytics/AnalyticsManager.hpp"
#include "game/save/PlayerJson.hpp"

namespace game::analytics {

class AnalyticsPoldra {
 public:
  explicit AnalyticsPoldra(AnalyticsManager& analyticsManager) : _analyticsManager(analyticsManager) {}

  /// Items reached the player. The placement may have two parts: "Station.Campfire".
  void GetItem(const std::string& placement, const std::string& item, int quantity);
  /// What the player died of, and how they came back.
  void SendDeathEvent(const std::string&, save::RespawnType) { engine::NotBuilt("analytics of deaths"); }

 private:
  AnalyticsManager& _analyticsManager;
};

}  // namespace game::analytics
