// Tells the analytics how many of each thing the player gets and spends, and where.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/core/DataService.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/items/Containers.hpp"
#include "game/items/ItemsForAdd.hpp"

namespace game::items {

class ItemsAnalyticManager {
 public:
  static constexpr const char* ITEMS_ANALYTIC_KEY = "items.analytic.key";  // set once something was sent

  ItemsAnalyticManager();

  void AddGet(const std::string& name, int count, const std::string& placement) {
    Send("resources.get", {{name, count}}, placement);
  }
  void Save() { _dataService.SetString(ITEMS_ANALYTIC_KEY, "{}"); }

 private:
  using Counts = std::vector<std::pair<std::string, int>>;

  void OnAdded(const AddItemData& data);
  void OnRemoved(const std::vector<std::string>& uids, const std::vector<int>& counts,
                 const std::string& placement);
  void Send(const std::string& event, const Counts& counts, const std::string& placement);

  analytics::AnalyticsManager& _analytics = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
};

}  // namespace game::items
