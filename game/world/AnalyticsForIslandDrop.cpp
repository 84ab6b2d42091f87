#include "game/world/AnalyticsForIslandDrop.hpp"

#include <algorithm>

namespace game::world {

void AnalyticsForIslandDrop::Load() { _data = _dataService.GetObject(SAVE_KEY, SaveData()); }

void AnalyticsForIslandDrop::OpenDropContainer(const std::string& island, int group) {
  const std::string entry = island + "_" + std::to_string(group);
  if (std::ranges::find(_data.Opened, entry) != _data.Opened.end()) return;
  _data.Opened.push_back(entry);
  SendAnalytics(island, group);
  Save();
}

void AnalyticsForIslandDrop::SendAnalytics(const std::string& island, int group) {
  _analytics.Event("Island_drop_complete",
                   {{island + "_spawpoint", engine::EventValues{{std::to_string(group), ""}}}});
}

void AnalyticsForIslandDrop::Save() {
  _dataService.SetObject(SAVE_KEY, _data);
  _dataService.Save(false);
}

void AnalyticsForIslandDrop::Reset() {
  _data.Opened.clear();
  _dataService.Delete(SAVE_KEY);
}

}  // namespace game::world
