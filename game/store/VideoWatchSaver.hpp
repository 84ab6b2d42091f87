// How many films the player has watched for each thing that several of them pay for.
#pragma once

#include "game/core/DataService.hpp"

namespace game::store {

class VideoWatchSaver {
 public:
  explicit VideoWatchSaver(core::IDataService& dataService);

  void AddWatch(const std::string& key);  // saved at once
  int GetWatchCount(const std::string& key) const;

 private:
  struct WatchValue {
    std::string Key;
    int WatchCount = 0;
    FIELDS(WatchValue, Key, WatchCount)
  };

  core::IDataService& _dataService;
  std::vector<WatchValue> _watched;
};

}  // namespace game::store
