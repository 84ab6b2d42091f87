#include "game/world/AnalyticsForIslandDrop.hpp"

#include <algorithm>

namespace game::world {

void AnalyticsForIslandDrop::Initialize() { _data = _dataService.GetObject(SAVE_KEY, SaveData()); }

void AnalyticsForIslandDrop::OpenDropContainer(const std::string& island, int group) {
  const std::string number = std::to_string(group), entry = island + "_" + number;
  if (std::ranges::find(_data.Opened, entry) != _data.Opened.end()) return;
  _data.Opened.push_back(entry);
  _analytics.Event("Island_drop_complete", {{island + "_spawpoint", engine::EventValues{{number, ""}}}});
  _dataService.SetObject(SAVE_KEY, _data);
  _dataService.Save(false);
}

void AnalyticsForIslandDrop::Reset() {
  _data.Opened.clear();
  _dataService.Delete(SAVE_KEY);
}

}  // namespace game::world
