#include "game/core/Timestamp.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"

namespace game::core {
namespace {

constexpr Ticks kLastDate = 3'155'378'975'999'999'999;  // the end of year 9999

}  // namespace

bool EpochLinuxTimeParser::Parse(const std::string& timestamp) {
  const auto seconds = engine::ToNumber<std::int64_t>(timestamp);
  constexpr std::int64_t kFirst = -engine::clock::kUnixEpoch / engine::clock::kTicksPerSecond;
  constexpr std::int64_t kLast = (kLastDate - engine::clock::kUnixEpoch) / engine::clock::kTicksPerSecond;
  const bool isTime = seconds && *seconds >= kFirst && *seconds <= kLast;
  _timestamp = isTime ? engine::clock::kUnixEpoch + *seconds * engine::clock::kTicksPerSecond : -1;
  return isTime;
}

bool LongTimeParser::Parse(const std::string& timestamp) {
  const auto ticks = engine::ToNumber<Ticks>(timestamp);
  _timestamp = ticks.value_or(-1);
  return ticks.has_value();
}

void AsyncProcessor::Tick() {
  std::vector<CoRoutine> running = std::exchange(_running, {});
  std::erase_if(running, [](CoRoutine& each) {
    try {
      return !each.Pump();
    } catch (const std::exception& error) {
      engine::LogException("a step between frames", error);
      return true;
    }
  });
  running.insert(running.end(), _running.begin(), _running.end());  // steps that came meanwhile
  _running = std::move(running);
}

void MockTimestamp::Refresh(float delay) {
  _asyncProcessor.Process([](MockTimestamp& self, float seconds) -> Steps {
    co_yield CoRoutineUtil::WaitSeconds(seconds);
    self.Refresh();
  }(*this, std::max(delay, 0.5f)));
}

Ticks RobustTimestamp::Timestamp() const {
  return _timestamp +
         static_cast<Ticks>((engine::clock::Real() - _timeSinceStartup) * engine::clock::kTicksPerSecond);
}

void RobustTimestamp::Refresh(float delay) { _asyncHandler.Process(Fetch(std::max(delay, 0.5f))); }

Steps RobustTimestamp::Fetch(float delay) {
  if (delay > 0) co_yield CoRoutineUtil::WaitSeconds(delay);
  if (_isRequest) co_return;
  _timestamp = -1;
  _isValid = false;
  if (_http.GetReachability() != engine::Reachability::None) {
    _isRequest = true;
    const engine::HttpCall call = _http.Send({.Url = _timeApiUrl, .TimeOut = 30});
    while (!call.IsDone()) co_yield std::any();
    _isRequest = false;
    if (!call.Response().IsError()) {
      _isValid = _parser.Parse(call.Response().Body);
      _timestamp = _parser.Timestamp();
      _timeSinceStartup = engine::clock::Real();
    }
  }
  _onTimeFetched.Fire(_isValid, Timestamp());
}

void ServerTimeProvider::OnPause(bool isPause) {
  if (isPause)
    _applicationPauseTime = _timestamp.Timestamp();
  else
    _applicationResumeTime = engine::clock::Real();
}

Steps ServerTimeProvider::WaitInitialize() {
  while (!_timestamp.IsValid()) {
    _timestamp.Refresh();
    co_yield CoRoutineUtil::WaitSeconds(0.5f);
  }
}

Ticks ServerTimeProvider::GetTicks() const {
  if (_timestamp.IsValid()) return _timestamp.Timestamp();
  _timestamp.Refresh();
  return _applicationPauseTime + BaseTimeProvider::GetTicks(engine::clock::Real() - _applicationResumeTime);
}

}  // namespace game::core
