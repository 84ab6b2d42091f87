// Counts the films that the player has watched for each thing that costs several films.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"

namespace game::store {

class VideoWatchSaver {
 public:
  VideoWatchSaver();

  void AddWatch(const std::string& key);  // saved at once
  int GetWatchCount(const std::string& key) const;
  void Remove(const std::string& start);  // forgets all keys that begin with `start`

 private:
  struct WatchValue {
    std::string Key;
    int WatchCount = 0;
    FIELDS(WatchValue, Key, WatchCount)
  };
  void Save();

  core::IDataService& _dataService = engine::Bound();
  std::vector<WatchValue> _watched;
};

}  // namespace game::store
