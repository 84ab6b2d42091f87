#pragma once

#include "game/analytics/AnalyticsManager.hpp"
#include "game/core/DataService.hpp"

namespace game::world {

/// Reports where on islands the player opens boxes, once for each group of places until `Reset`.
class AnalyticsForIslandDrop : public engine::IInitializable {
 public:
  static constexpr const char* SAVE_KEY = "analytics.island.drop";

  void Initialize() override { Load(); }
  void OpenDropContainer(const std::string& island, int group);
  /// Forgets all reports, so that each group of places is reported again.
  void Reset();

  void Load();
  void Save();
  void SendAnalytics(const std::string& island, int group);

 private:
  struct SaveData {
    std::vector<std::string> Opened;  // "1.3_2": group 2 of the island "1.3"
    FIELDS(SaveData, Opened)
  };

  analytics::AnalyticsManager& _analytics = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  SaveData _data;
};

}  // namespace game::world
