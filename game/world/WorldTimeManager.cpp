#include "game/world/WorldTimeManager.hpp"

#include <cmath>

#include "engine/app/Script.hpp"
#include "engine/base/Clock.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/SettingsPrefs.hpp"

namespace game::world {
namespace {

/// Speeds up the time until the clock shows this hour.
const engine::script::Command kHour("hour NUMBER", [](double hour) -> engine::Routine {
  engine::Container& scene = engine::Scenes::Services();
  const auto time = core::kWorldTime.Read(scene.Get<core::ObserverManager>());
  const double day = scene.Get<WorldTime>().SecondsInDay, way = hour / 24 - time->Value() / day;
  const double part = way - std::floor(way), end = time->Value() + part * day;
  scene.Get<WorldTimeManager>().AddDay(part);
  co_await engine::script::WaitFor(
      "that hour", [=] { return time->Value() >= end; },
      [=] { return std::to_string(time->Value() / day * 24) + " hours"; });
});

constexpr double kSecondsInRealDay = 86'400;

struct TimeData {
  double TotalTime = 0, CurrentTime = 0;
  FIELDS(TimeData, TotalTime, CurrentTime)
};

}  // namespace

WorldTimeManager::WorldTimeManager()
    : _saveKeySandbox(core::SettingsPrefs::GetKey("WorldTimeManager")),
      _currentTime(core::kWorldTime.Own()),
      _totalPlayerTime(core::kTotalPlayerTime.Own()) {
  _worldTime.TimeSpeed = 1;
  engine::Bound<core::PauseSettings>().Listen(this, &WorldTimeManager::OnPause);
  _currentTime->SetValue(_worldTime.SecondsInDay / 24.f * _worldTime.StartHour);
}

void WorldTimeManager::SetTime(const save::PlayerJson& player) {
  if (player.CurrentWorldTime <= 0) return;
  if (core::SaveSwitches::SandboxEnabled) return LoadSandbox();
  _currentTime->SetValue(player.CurrentWorldTime);
  _totalPlayerTime->SetValue(player.TotalPlayerTime);
}

void WorldTimeManager::SaveTime(save::PlayerJson& player) const {
  player.CurrentWorldTime = _currentTime->Value();
  player.TotalPlayerTime = _totalPlayerTime->Value();
}

void WorldTimeManager::LoadSandbox() {
  const auto time = _dataService.GetObject<TimeData>(_saveKeySandbox);
  if (!time) return;
  _currentTime->SetValue(time->CurrentTime);
  _totalPlayerTime->SetValue(time->TotalTime);
}

void WorldTimeManager::SaveSandbox() {
  _dataService.SetObject(_saveKeySandbox, TimeData{_totalPlayerTime->Value(), _currentTime->Value()});
}

void WorldTimeManager::AddDay(double partDay) {
  _accelerator = 120;
  _endAcceleratedTime = _currentTime->Value() + _worldTime.SecondsInDay * partDay;
}

void WorldTimeManager::AddNight() {
  _accelerator = 600;
  const double days = _currentTime->Value() / _worldTime.SecondsInDay, start = _worldTime.StartHour / 24;
  _endAcceleratedTime = (std::floor(days - start) + 1 + start) * _worldTime.SecondsInDay;
}

void WorldTimeManager::AtMorning(std::function<void()> action) {
  _endAcceleratedTime == 0 ? action() : void(_atMorning = std::move(action));
}

double WorldTimeManager::LiveTime() const {
  return _totalPlayerTime->Value() / _worldTime.SecondsInDay * kSecondsInRealDay;
}

/// How fast time passes during the lessons, from 0 to 1: ever slower, so that they end in daylight.
double WorldTimeManager::Lingering() const {
  const bool isTaught = core::Lessons::TutorialDone || core::SaveSwitches::SandboxEnabled;
  if (isTaught || _endAcceleratedTime != 0) return 1;
  const double days = _currentTime->Value() / _worldTime.SecondsInDay, hour = (days - std::floor(days)) * 24;
  const double left = (_worldTime.LessonsHour - hour) / (_worldTime.LessonsHour - _worldTime.StartHour);
  return left > 0 && left < 1 ? left : 1;
}

void WorldTimeManager::Step() {
  const double passed = engine::clock::Delta() * _worldTime.TimeSpeed * _accelerator * Lingering();
  double now = _currentTime->Value() + passed;
  if (_endAcceleratedTime != 0 && now >= _endAcceleratedTime) {
    now = std::exchange(_endAcceleratedTime, 0);
    _accelerator = 1;
  }
  _currentTime->SetValue(now);
  _totalPlayerTime->SetValue(_totalPlayerTime->Value() + passed);
  if (_endAcceleratedTime != 0) return;
  if (const auto morning = std::exchange(_atMorning, nullptr)) morning();
}

}  // namespace game::world
