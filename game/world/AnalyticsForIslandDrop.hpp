#pragma once

#include "game/analytics/AnalyticsManager.hpp"
#include "game/core/DataService.hpp"

namespace game::world {

/// Reports which places for boxes players find, each once.
class AnalyticsForIslandDrop : public engine::IInitializable {
 public:
  static constexpr const char* SAVE_KEY = "analytics.island.drop";

  void Initialize() override { Load(); }
  void OpenDropContainer(const std::string& island, int group);
  /// Counts what is found from 0 again.
  void Reset();

  void Load();
  void Save();
  void SendAnalytics(const std::string& island, int group);

 private:
  struct SaveData {
    std::vector<std::string> Opened;  // "1.3_2" for group 2 of an island
    FIELDS(SaveData, Opened)
  };

  analytics::AnalyticsManager& _analytics = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  SaveData _data;
};

}  // namespace game::world
