// How many films the player has watched for each thing that several of them pay for.
#pragma once

#include "game/save/DataService.hpp"

namespace game::store {

class VideoWatchSaver {
 public:
  explicit VideoWatchSaver(save::IDataService& dataService);

  void AddWatch(const std::string& key);  // saved at once
  int GetWatchCount(const std::string& key) const;

 private:
  struct WatchValue {
    std::string Key;
    int WatchCount = 0;
    FIELDS(WatchValue, Key, WatchCount)
  };

  save::IDataService& _dataService;
  std::vector<WatchValue> _watched;
};

}  // namespace game::store
