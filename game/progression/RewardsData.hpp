// The prizes for coming back: one for each day, larger prizes on some days, and prizes for time at sea.
#pragma once

#include "game/items/ItemsForAdd.hpp"

namespace game::progression {

struct TimeItemForAdd : items::ItemForAdd {
  int Time = 0;  // minutes after the previous prize, or the day of the prize; both 0 and 1 are the first day
  FIELDS_AFTER(ItemForAdd, TimeItemForAdd, Time)
};

class RewardsData {
 public:
  static constexpr int kWeek = 7;

  /// In the order of the days, at least seven prizes.
  const std::vector<items::ItemForAdd>& GetDailyRewards() const { return _daily; }
  const items::ItemForAdd& GetDaily(int day) const;  // the first prize for an unknown day
  const std::vector<TimeItemForAdd>& GetWeekly() const { return _weekly; }
  std::vector<items::ItemForAdd> GetWeeklyRewards() const { return {_weekly.begin(), _weekly.end()}; }
  const std::vector<TimeItemForAdd>& GetTimeRewards() const { return _time; }

  /// The day within the cycle of the larger prizes, counted from 0.
  int GetWeeklyDay(int day) const { return _weekly.empty() ? 0 : day % GetWeeklyMaxDay(); }
  int GetWeeklyMaxDay() const { return _weekly.empty() ? 0 : _weekly.back().Time; }
  /// The larger prize that comes on that day; null on most days.
  const TimeItemForAdd* GetWeekly(int day) const;

  /// Mends wrong rows as far as possible.
  void AfterLoad();

 private:
  void MendDaily();
  void MendWeekly();

  std::vector<items::ItemForAdd> _daily;
  std::vector<TimeItemForAdd> _weekly, _time;
  FIELDS(RewardsData, _daily, _weekly, _time)
};

}  // namespace game::progression
