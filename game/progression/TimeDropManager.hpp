// Chests that can be opened only after a while, by the unique id of the built chest.
#pragma once

#include "game/core/TimeProvider.hpp"

namespace game::world {
class DropContainers;
}

namespace game::progression {

class TimeDropManager {
 public:
  TimeDropManager();

  /// Begins the wait for a chest, or begins it anew. The row `dropUid` of the table "loot" has its length.
  void Create(const std::string& unique, const std::string& dropUid);
  void Remove(const std::string& unique);
  /// Shortens the wait.
  void ReduceTime(const std::string& unique, int seconds);
  void SetDuration(const std::string& unique, std::int64_t seconds);  // of the whole wait
  void SetTimestamp(const std::string& unique, core::Ticks timestamp);

  bool IsAlreadyCreated(const std::string& unique) { return Find(unique); }
  bool IsEndTime(const std::string& unique) { return Left(unique) == 0; }  // also for an unknown chest
  // In seconds.
  int GetRemainingTime(const std::string& unique);
  int GetDuration(const std::string& unique);
  core::Ticks GetTimestamp(const std::string& unique);  // local start of the wait; 0: none

 private:
  struct SaveValue {
    std::string Unique;
    core::Ticks Timestamp = 0;  // local start; 0: wait over
    std::int64_t Duration = 0;  // seconds
    FIELDS(SaveValue, Unique, Timestamp, Duration)
  };

  SaveValue* Find(const std::string& unique);
  core::Ticks Left(const std::string& unique);
  void Save();

  core::IDataService& _dataService = engine::Bound();
  const world::DropContainers& _dropContainers = engine::Bound();
  std::vector<SaveValue> _list;
};

}  // namespace game::progression
