#include "game/progression/BaseRewardsManager.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"

namespace game::progression {
namespace {

using core::Ticks;

constexpr int kMostDays = 100'000;  // more than anybody has played

}  // namespace

BaseRewardsManager::BaseRewardsManager(const std::string& saveKey, size_t length)
    : _saveKey(saveKey),
      _length(static_cast<int>(length)),
      _value(_dataService.GetObject(saveKey, SaveValue())) {
  if (_value.Day >= 0 && _value.Day < kMostDays) return;
  engine::LogError(saveKey + ": nobody can be at day " + std::to_string(_value.Day) +
                   "; the first one comes");
  _value.Day = 0;
}

void BaseRewardsManager::LoadTime(const std::function<void(bool)>& endLoad) {
  _isAsking = true;
  _asked = engine::clock::Steady();
  Changed.Fire();
  _serverTime.GetTime([=, this](Ticks now, leaderboards::TopTableIOResult result) {
    _isAsking = false;
    _isServerSilent = result != leaderboards::TopTableIOResult::Ok;
    if (!_isServerSilent) OnTime(now);
    Changed.Fire();
    if (endLoad) endLoad(!_isServerSilent);
  });
}

void BaseRewardsManager::OnTime(Ticks now) {
  _isTimeKnown = true;
  _shift = now - engine::clock::Steady();
  if (IsActualDayReady()) return;
  if (_value.TimePoint > now + TICKS_IN_DAY)
    engine::LogError(_saveKey + ": its day begins far in the future; it begins now");
  if (_value.TimePoint < 0) _value.TimePoint = now;
  core::ClampToNow(_value.TimePoint, now);
  if (now - _value.TimePoint >= TICKS_IN_DAY) _value.Status = PrizeStatus::Ready;
  Store();
}

void BaseRewardsManager::Watch() {
  constexpr Ticks kPause = 60 * engine::clock::kTicksPerSecond;
  const bool isDue = _isTimeKnown && !_isServerSilent
                         ? !IsActualDayReady() && GetRemainingTime() == 0
                         : !_asked || engine::clock::Steady() - *_asked >= kPause;
  if (isDue && !_isAsking) LoadTime();
}

std::optional<Ticks> BaseRewardsManager::GetRemainingTime() const {
  if (IsTimeLoading()) return std::nullopt;
  return std::clamp<Ticks>(TICKS_IN_DAY - ScoreTime(), 0, TICKS_IN_DAY);
}

void BaseRewardsManager::TakePrize() {
  LoadTime([this](bool isKnown) {
    if (isKnown && IsActualDayReady()) Give();
  });
}

void BaseRewardsManager::Give() {
  const std::vector<items::ItemForAdd> prizes = GetPrizes();
  _value = {DayAfter(), Now(), PrizeStatus::Awaiting};
  Store();
  _giver.Give(prizes);
  Changed.Fire();
}

}  // namespace game::progression
