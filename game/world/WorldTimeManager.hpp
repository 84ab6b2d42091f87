// The clock of the game's world. Everybody reads it as two shared values: "WorldTime", the seconds since
// midnight of the first day, and "TotalPlayerTime", the seconds that the player has lived.
#pragma once

#include <functional>

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/Stepable.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/save/PlayerJson.hpp"

namespace game::world {

struct WorldTime {
  float StartHour = 7;  // hour at which a new game begins, and each day after a night in bed
  int SecondsInDay = 480;
  float DayTimeSpeed = 1, NightTimeSpeed = 1;
  float LessonsHour = 14;  // during the lessons time slows down towards this hour
  float TimeSpeed = 1;     // the current speed, which the sun sets
  FIELDS(WorldTime, StartHour, SecondsInDay, DayTimeSpeed, NightTimeSpeed, LessonsHour)

  // Replace the usual speeds, until they are set to 0. Nothing in the game calls them yet.
  void SetDaySpeed(int speed) { _dayTimeSpeedAlternative = speed; }
  void SetNightSpeed(int speed) { _nightTimeSpeedAlternative = speed; }
  float SpeedBy(bool isNight) const {
    const int alternative = isNight ? _nightTimeSpeedAlternative : _dayTimeSpeedAlternative;
    if (alternative != 0) return static_cast<float>(alternative);
    return isNight ? NightTimeSpeed : DayTimeSpeed;
  }

 private:
  int _dayTimeSpeedAlternative = 0, _nightTimeSpeedAlternative = 0;
};

class WorldTimeManager : public core::IStepable {
 public:
  WorldTimeManager();

  /// Sets the clock to where the save stopped. The save of a new player has no time yet.
  void SetTime(const save::PlayerJson& player);
  void SaveTime(save::PlayerJson& player) const;
  // Free building has a time of its own.
  void LoadSandbox();
  void SaveSandbox();

  /// Speeds up the time until so many days have passed.
  void AddDay(double partDay);
  /// Speeds up the time until the next morning.
  void AddNight();
  /// Runs `action` at once, or when `AddDay` or `AddNight` has reached its end.
  void AtMorning(std::function<void()> action);
  /// Seconds that the player has lived, as if a day of the world took as long as a real one.
  double LiveTime() const;

  bool IsPaused() const override { return _isPaused; }
  void Step() override;

 private:
  void OnPause(bool isPaused) { _isPaused = isPaused; }
  double Lingering() const;

  WorldTime& _worldTime = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  const std::string _saveKeySandbox;
  core::ObservableRef<double> _currentTime, _totalPlayerTime;
  double _endAcceleratedTime = 0;  // 0 unless the time is sped up
  std::function<void()> _atMorning;
  float _accelerator = 1;
  bool _isPaused = false;
};

}  // namespace game::world
