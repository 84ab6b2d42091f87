#include "game/progression/TimeReward.hpp"

#include <algorithm>
#include <cmath>

#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/save/SaveSignals.hpp"

namespace game::progression {
namespace {

constexpr const char* kKept = "time.rewards.save";

}  // namespace

COMPONENT(TimeRewardWindowView)

/// Begins with the first prize on a new day, and also if all prizes were taken before the game was closed.
TimeRewardManager::TimeRewardManager() : _value(_dataService.GetObject(kKept, SaveValue())) {
  engine::Bound<save::BeforeGameSave>().Listen(this, &TimeRewardManager::Store);
  core::ClampToNow(_value.StartDay);
  const int left = _value.TimeRemaining;
  if (IsNewDay() || _value.CurrentPrize < 0 || IsEndTimeRewardToday()) {
    Begin();
  } else {
    Await(_value.CurrentPrize);
    _due = std::min(_due, engine::clock::Real() + left);
  }
}

void TimeRewardManager::Tick() {
  if (IsEndTimeRewardToday() && IsNewDay()) Begin();
}

void TimeRewardManager::Begin() {
  _value.StartDay = engine::clock::Local();
  Await(0);
}

std::int64_t TimeRewardManager::GetDay(core::Ticks ticks) { return ticks / engine::clock::kTicksPerDay; }

void TimeRewardManager::Await(int prize) {
  _value.CurrentPrize = prize;
  _due = engine::clock::Real();
  if (!IsEndTimeRewardToday()) _due += 60 * _rewardsData.GetTimeRewards()[prize].Time;
}

void TimeRewardManager::Store() {
  _value.TimeRemaining = GetRemainingTime();
  _dataService.SetObject(kKept, _value);
}

int TimeRewardManager::GetRemainingTime() const {
  return static_cast<int>(std::ceil(std::max(0., _due - engine::clock::Real())));
}

void TimeRewardManager::TakePrize() {
  if (!IsTimeForPrize()) return;
  const items::ItemForAdd prize = _rewardsData.GetTimeRewards()[_value.CurrentPrize];
  Await(_value.CurrentPrize + 1);
  Store();
  _giver.Give({prize});
}

void TimeRewardWindowView::Listen(const ui::Action& onTake, const ui::Action& onFrame,
                                  const ui::Action& onClose) {
  ListenTo(_cells, onTake, onFrame);
  ListenToClose(onClose);
}

void TimeRewardWindowManager::Listen() {
  _view->Listen([this] { OnTakePrize(); }, [this] { CountDown(); }, OnBack());
  SetCells();
}

void TimeRewardWindowManager::CountDown() {
  if (_timeRewardManager.IsTimeForPrize() != _wasReady) SetCells();
  _view->Cells().SetWait(core::TimeUtil::GetHMS(_timeRewardManager.GetRemainingTime()));
}

/// Each prize tells its minutes since the start of the first wait.
void TimeRewardWindowManager::SetCells() {
  _wasReady = _timeRewardManager.IsTimeForPrize();
  std::vector<std::string> minutes;
  int sum = 0;
  for (const TimeItemForAdd& prize : _rewardsData.GetTimeRewards())
    minutes.push_back(std::to_string(sum += prize.Time) + " " + _localization.Get("Time.Minute"));
  const int place = _timeRewardManager.GetTimePlace();
  _view->Cells().Show(_rewardsData.GetTimeRewards(), minutes, place, _wasReady ? place : -1);
}

void TimeRewardWindowManager::OnTakePrize() {
  Close();
  _timeRewardManager.TakePrize();
}

}  // namespace game::progression
