// When the first thing of an island or a bunker was used up. After a while everything there comes back at
// once, for the next visitor. Places are named by the island's uid ("1.3") or the bunker's.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/Storage.hpp"
#include "game/core/TimeProvider.hpp"

namespace game::story {
class BunkersData;
}

namespace game::world {

class Islands;

class DestroyTimeStorage {
 public:
  /// Seconds of the game's clock, 0 for nothing.
  using Times = core::SerializableDictionary<std::int64_t>;

  DestroyTimeStorage();

  /// What is used up later doesn't count.
  void SetDestroyTime(const std::string& place);
  void ResetDestroyTime(const std::string& place);
  bool IsNeedRespawn(const std::string& place) { return IsUsed(place) && SecondsRemaining(place) <= 0; }
  bool IsUsed(const std::string& place) const;
  std::int64_t SecondsRemaining(const std::string& place);  // -1 while nothing is used up
  std::int64_t GetDestroyTime(const std::string& place) const { return IsUsed(place) ? _times.at(place) : 0; }
  std::int64_t MinutesPassed(const std::string& place) const {  // -1 as well
    return IsUsed(place) ? (_time.GetSeconds() - GetDestroyTime(place)) / 60 : -1;
  }
  int GetTimeToRegenerate(const std::string& place) const;  // minutes
  const Times& GetTimes() const { return _times; }

  /// The number in an island's uid; -1 for a bunker.
  static int GetId(const std::string& place);

 private:
  void Save();

  core::IDataService& _dataService = engine::Bound();
  core::BaseTimeProvider& _time = engine::Bound();
  const Islands& _islands = engine::Bound();
  const story::BunkersData& _bunkers = engine::Bound();
  Times _times;
};

}  // namespace game::world
