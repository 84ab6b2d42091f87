// The waits after which everything on an island or in a bunker comes back together. On an island the wait
// begins when the player has opened a box from the table "island-loot" or used up a plant or stone, in a
// bunker as soon as its boxes appear. Places are named by the island's uid ("1.3") or the bunker's.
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
  /// When each wait began, in seconds of the game's clock; 0: no wait.
  using Times = core::SerializableDictionary<std::int64_t>;

  DestroyTimeStorage();

  /// Begins the wait, unless it runs already.
  void SetDestroyTime(const std::string& place);
  void ResetDestroyTime(const std::string& place);
  bool IsNeedRespawn(const std::string& place) { return IsUsed(place) && SecondsRemaining(place) <= 0; }
  bool IsUsed(const std::string& place) const;
  std::int64_t SecondsRemaining(const std::string& place);  // -1 without a wait
  std::int64_t GetDestroyTime(const std::string& place) const { return IsUsed(place) ? _times.at(place) : 0; }
  std::int64_t MinutesPassed(const std::string& place) const {  // -1 without a wait
    return IsUsed(place) ? (_time.GetSeconds() - GetDestroyTime(place)) / 60 : -1;
  }
  int GetTimeToRegenerate(const std::string& place) const;  // the whole wait, in minutes
  const Times& GetTimes() const { return _times; }

  /// The island's number, such as 3 in "1.3"; -1 for a bunker.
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
