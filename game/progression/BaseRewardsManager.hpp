// A prize a day, by the clock of the server. One that is ready waits for as long as the player likes, and the
// wait for the next begins when it is taken: nobody loses anything by staying away.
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

  /// Asks the server whether the day is over, and tells whether it answered.
  void LoadTime(const std::function<void(bool)>& endLoad = nullptr);
  /// In each frame in which somebody looks: asks by itself when the day is over, and after a silence once a
  /// minute.
  void Watch();
  bool IsServerSilent() const { return _isServerSilent; }
  bool IsTimeLoading() const { return !_isTimeKnown; }  // it has never answered yet
  /// Since the wait began; 0 until the time is known.
  core::Ticks ScoreTime() const { return IsTimeLoading() ? 0 : Now() - _value.TimePoint; }

  int GetRealDay() const { return _value.Day; }              // how many prizes were taken
  int GetActualDay() const { return _value.Day % _length; }  // the place of the next one in its list
  bool IsActualDayReady() const { return _value.Status == PrizeStatus::Ready; }
  /// Until the next one is ready; none while the server hasn't told the time.
  std::optional<core::Ticks> GetRemainingTime() const;

  /// Once the server has answered.
  void TakePrize();

  engine::Signal<> Changed;

 protected:
  /// With as many prizes until the first one comes again.
  BaseRewardsManager(const std::string& saveKey, size_t length);

  virtual std::vector<items::ItemForAdd> GetPrizes() const { return {_data.GetDaily(GetActualDay())}; }
  /// What is kept as the day once the prize is taken.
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
  std::optional<core::Ticks> _asked;  // when it was last, by the steady one
};

}  // namespace game::progression
