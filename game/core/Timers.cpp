#include "game/core/Timers.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "game/core/TimeUtil.hpp"

namespace game::core {
namespace {

constexpr const char* kProgressKey = "Timers.Progress";

std::int64_t UtcSeconds() { return TimeUtil::GetEpochTimestampSeconds(engine::clock::Utc()); }
std::int64_t SteadySeconds() { return engine::clock::Steady() / engine::clock::kTicksPerSecond; }

template <class List>
auto Find(List& list, const std::string& uid) {
  return std::find_if(list.begin(), list.end(), [&](const auto& each) { return each.Uid == uid; });
}

}  // namespace

std::int64_t Timer::GetTime() const {
  return ((std::int64_t{Time.Days} * 24 + Time.Hours) * 60 + Time.Minutes) * 60 + Time.Seconds;
}

const Timer* Timers::Get(const std::string& uid) const {
  const auto timer = Find(_timers, uid);
  if (timer == _timers.end()) return nullptr;
  if (std::count_if(timer, _timers.end(), [&](const Timer& each) { return each.Uid == uid; }) > 1)
    throw std::logic_error("two timers are called " + uid);
  return &*timer;
}

TimersManager::TimersManager() : _serverTime(UtcSeconds()), _localTime(SteadySeconds()) {
  Load();
  UpdateServerTime();
}

void TimersManager::Load() {
  if (_service.Has(kProgressKey)) {
    _entries = _service.GetObject<TimerJson>(kProgressKey, {}).Timers;
    return;
  }
  for (const Timer& timer : _timers.GetAll()) {
    if (Has(timer.Uid)) return;
    _entries.push_back({timer.Uid});
  }
}

void TimersManager::Save() {
  if (_entries.empty()) return _service.Delete(kProgressKey);
  _service.SetObject(kProgressKey, TimerJson{_entries});
  _service.Save(false);
}

void TimersManager::UpdateServerTime() {
  _http.Send({.Url = _serverUrl, .TimeOut = 30}, this, [this](const engine::HttpResponse& response) {
    const auto seconds = engine::ToNumber<std::int64_t>(response.Body);
    const bool isTime = !response.IsError() && seconds;
    if (isTime) {
      _isServerTime = true;
      _serverTime = *seconds;
      _localTime = SteadySeconds();
    } else if (!response.IsError()) {
      engine::LogError("Нет времени с сервера " + response.Body.substr(0, 60));
    }
    if (const Callback& told = isTime ? _completeCheck : _errorCheck) Callback{told}();
  });
}

void TimersManager::CheckFinish(Callback completeAction, Callback notInternetAction) {
  _completeCheck = std::move(completeAction);
  _errorCheck = std::move(notInternetAction);
  if (!_isServerTime)
    UpdateServerTime();
  else if (_completeCheck)
    Callback{_completeCheck}();
}

std::int64_t TimersManager::Now() const { return _serverTime + SteadySeconds() - _localTime; }

void TimersManager::ActiveTimer(const std::string& uid, std::int64_t startDelay) {
  const auto entry = Find(_entries, uid);
  if (entry == _entries.end()) return;
  entry->LastTime = _isServerTime ? Now() - startDelay : UtcSeconds();
  if (_isServerTime) entry->LastServerTime = entry->LastTime;
  Save();
}

std::int64_t TimersManager::GetTime(const std::string& uid) {
  const auto entry = Find(_entries, uid);
  const Timer* const timer = _timers.Get(uid);
  if (!timer || entry == _entries.end()) return 0;
  entry->LastTime = std::min(entry->LastTime, Now());  // a clock that was set back
  return entry->LastTime + timer->GetTime() - Now();
}

std::int64_t TimersManager::GetTimePassed(const std::string& uid) {
  const Timer* const timer = _timers.Get(uid);
  return timer ? timer->GetTime() - GetTime(uid) : 0;
}

bool TimersManager::Has(const std::string& uid) const { return Find(_entries, uid) != _entries.end(); }

}  // namespace game::core
