// Prizes for time at sea: several a day, each so many minutes of play after the one before.
#pragma once

#include "engine/container/LifeCycle.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/progression/DailyRewardCell.hpp"
#include "game/progression/PrizeGiver.hpp"
#include "game/progression/RewardsData.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::progression {

class TimeRewardManager : public engine::ITickable {
 public:
  TimeRewardManager();

  /// Begins anew when all prizes are taken and the next day has come, for players who don't restart the game.
  void Tick() override;

  bool IsEndTimeRewardToday() const { return GetTimePlace() >= std::ssize(_rewardsData.GetTimeRewards()); }
  bool IsTimeForPrize() const { return !IsEndTimeRewardToday() && GetRemainingTime() == 0; }
  int GetTimePlace() const { return _value.CurrentPrize; }  // the index of the next prize
  int GetRemainingTime() const;                             // in seconds
  void TakePrize();
  static std::int64_t GetDay(core::Ticks ticks);  // of the calendar

 private:
  struct SaveValue {
    int CurrentPrize = 0;
    int TimeRemaining = 0;     // seconds of play
    core::Ticks StartDay = 0;  // when the first wait began, in local time
    FIELDS(SaveValue, CurrentPrize, TimeRemaining, StartDay)
  };

  bool IsNewDay() const { return GetDay(engine::clock::Local()) > GetDay(_value.StartDay); }
  void Begin();
  void Await(int prize);
  void Store();

  const RewardsData& _rewardsData = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  PrizeGiver& _giver = engine::Bound();
  SaveValue _value;
  double _due = 0;  // when the next prize is ready, in real seconds
};

class TimeRewardWindowView : public ui::SlidingWindowPrefab {
 public:
  DailyRewardCells& Cells() const { return *_cells; }
  void Listen(const ui::Action& onTake, const ui::Action& onFrame, const ui::Action& onClose);

 private:
  engine::Ref<DailyRewardCells> _cells;
  FIELDS(TimeRewardWindowView, _cells)
};

class TimeRewardWindowManager : public ui::AbstractWindowManager<TimeRewardWindowView>,
                                public ui::IPopUp,
                                public ui::IPausesTime {
 public:
  void Listen() override;

 private:
  void CountDown();
  void SetCells();
  void OnTakePrize();

  const RewardsData& _rewardsData = engine::Bound();
  TimeRewardManager& _timeRewardManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  bool _wasReady = false;
};

}  // namespace game::progression
