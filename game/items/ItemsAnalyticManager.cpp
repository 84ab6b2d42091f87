#include "game/items/ItemsAnalyticManager.hpp"

#include <algorithm>

namespace game::items {

ItemsAnalyticManager::ItemsAnalyticManager() {
  engine::Bound<core::AddItemGroupSuccessfully>().Listen(this, &ItemsAnalyticManager::OnAdded);
  engine::Bound<RemoveItemsSuccess>().Listen(this, &ItemsAnalyticManager::OnRemoved);
}

void ItemsAnalyticManager::OnAdded(const AddItemData& data) {
  Counts counts;
  for (const ItemForAdd& item : data.Items.Items) counts.emplace_back(item.Uid, item.Quantity);
  Send("resources.get", counts, data.Placement);
}

void ItemsAnalyticManager::OnRemoved(const std::vector<std::string>& uids, const std::vector<int>& amounts,
                                     const std::string& placement) {
  if (uids.size() != amounts.size()) return;
  Counts counts;
  for (size_t index = 0; index < uids.size(); ++index) counts.emplace_back(uids[index], amounts[index]);
  Send("resources.spend", counts, placement);
}

/// Sends one number for each item, whatever the number of its stacks. Leaves out dublons.
void ItemsAnalyticManager::Send(const std::string& event, const Counts& counts,
                                const std::string& placement) {
  Counts sums;
  for (const auto& [uid, count] : counts) {
    if (uid.empty() || uid == "Dublon" || count <= 0) continue;
    const auto known =
        std::find_if(sums.begin(), sums.end(), [&](const auto& sum) { return sum.first == uid; });
    if (known == sums.end())
      sums.emplace_back(uid, count);
    else
      known->second += count;
  }
  if (sums.empty()) return;
  engine::EventValues values;
  for (const auto& [uid, sum] : sums)
    values.emplace_back(uid, placement.empty() ? engine::EventValue(sum)
                                               : engine::EventValue(engine::EventValues{{placement, sum}}));
  _analytics.Event(event, values);
  Save();
}

}  // namespace game::items
