// The prizes for coming back: one for each day, larger ones on the way through many days, and some for time
// at sea.
#pragma once

#include "game/items/ItemsForAdd.hpp"

namespace game::progression {

struct TimeItemForAdd : items::ItemForAdd {
  int Time = 0;  // minutes since the one before, or the day on which it comes; 0 is the first day as well
  FIELDS_AFTER(ItemForAdd, TimeItemForAdd, Time)
};

class RewardsData {
 public:
  static constexpr int kWeek = 7;

  /// In the order of the days, a week's at least.
  const std::vector<items::ItemForAdd>& GetDailyRewards() const { return _daily; }
  const items::ItemForAdd& GetDaily(int day) const;  // the first one for a day that isn't there
  const std::vector<TimeItemForAdd>& GetWeekly() const { return _weekly; }
  std::vector<items::ItemForAdd> GetWeeklyRewards() const { return {_weekly.begin(), _weekly.end()}; }
  const std::vector<TimeItemForAdd>& GetTimeRewards() const { return _time; }

  /// The day within the cycle of the larger prizes, counted from 0.
  int GetWeeklyDay(int day) const { return _weekly.empty() ? 0 : day % GetWeeklyMaxDay(); }
  int GetWeeklyMaxDay() const { return _weekly.empty() ? 0 : _weekly.back().Time; }
  /// The larger prize that comes on that day; none on most days.
  const TimeItemForAdd* GetWeekly(int day) const;

  /// Logs rows that can't be right, and puts others in their place.
  void AfterLoad();

 private:
  void MendDaily();
  void MendWeekly();

  std::vector<items::ItemForAdd> _daily;
  std::vector<TimeItemForAdd> _weekly, _time;
  FIELDS(RewardsData, _daily, _weekly, _time)
};

}  // namespace game::progression
