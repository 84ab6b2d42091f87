// A prize a day, by the server's clock. A ready prize waits until the player takes it, and the wait for the
// next prize begins then. So staying away loses nothing.
#pragma once

#include "game/leaderboards/GetServerTime.hpp"
#include "game/progression/PrizeGiver.hpp"
#include "game/progression/RewardsData.hpp"

namespace game::progression {

enum class PrizeStatus { Awaiting, Ready };

class BaseRewardsManager {
 public:
  static constexpr core::Ticks TICKS_IN_DAY = engine::clock::kTicksPerDay;

  virtual ~BaseRewardsManager() = default;

  /// Asks the server whether the day is over. `endLoad` gets true if the server has answered.
  void LoadTime(const std::function<void(bool)>& endLoad = nullptr);
  /// To be called again and again, such as in each frame. Asks the server for the time once the day is over,
  /// or once a minute while the server is silent.
  void Watch();
  bool IsServerSilent() const { return _isServerSilent; }
  bool IsTimeLoading() const { return !_isTimeKnown; }  // the server hasn't answered yet
  /// Time since the wait began; 0 until the time is known.
  core::Ticks ScoreTime() const { return IsTimeLoading() ? 0 : Now() - _value.TimePoint; }

  int GetRealDay() const { return _value.Day; }              // prizes taken, as `DayAfter` counts
  int GetActualDay() const { return _value.Day % _length; }  // the index of the next prize
  bool IsActualDayReady() const { return _value.Status == PrizeStatus::Ready; }
  /// Time until the next prize is ready; none while the server hasn't told the time.
  std::optional<core::Ticks> GetRemainingTime() const;

  /// Asks the server first, and then gives the prize if it is ready.
  void TakePrize();

  engine::Signal<> Changed;

 protected:
  /// `length` is the number of prizes until the first one comes again.
  BaseRewardsManager(const std::string& saveKey, size_t length);

  virtual std::vector<items::ItemForAdd> GetPrizes() const { return {_data.GetDaily(GetActualDay())}; }
  /// The day to store when a prize is taken.
  virtual int DayAfter() const { return _value.Day + 1; }
  int Length() const { return _length; }

  const RewardsData& _data = engine::Bound();

 private:
  struct SaveValue {
    int Day = 0;
    core::Ticks TimePoint = -1;  // when the wait began, -1: not yet
    PrizeStatus Status = PrizeStatus::Ready;
    FIELDS(SaveValue, Day, TimePoint, Status)
  };

  core::Ticks Now() const { return engine::clock::Steady() + _shift; }
  void OnTime(core::Ticks now);
  void Give();
  void Store() { _dataService.SetObject(_saveKey, _value); }

  core::IDataService& _dataService = engine::Bound();
  leaderboards::GetServerTime& _serverTime = engine::Bound();
  PrizeGiver& _giver = engine::Bound();
  const std::string _saveKey;
  const int _length;
  SaveValue _value;
  bool _isAsking = false, _isServerSilent = false, _isTimeKnown = false;
  core::Ticks _shift = 0;             // of the server's clock against the steady one
  std::optional<core::Ticks> _asked;  // when the server was last asked, by the steady clock
};

}  // namespace game::progression
