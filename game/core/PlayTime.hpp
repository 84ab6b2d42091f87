// How long ago this life began, and how long a window was open, for the analytics.
#pragma once

#include "engine/base/Clock.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "game/core/DataService.hpp"

namespace game::core {

/// Remembers when this life began.
class GameTimeManager : public engine::IInitializable {
 public:
  static constexpr const char* START_GAME_TIME_KEY = "start.game.time.key";

  void Initialize() override { Load(); }
  void Load();
  int GetDays() const;  // whole days since then
  static int TicksToDays(engine::clock::Ticks difference);
  static int TicksToDays(engine::clock::Ticks from, engine::clock::Ticks to) {
    return TicksToDays(to - from);
  }

 private:
  IDataService& _dataService = engine::Bound();
};

/// Rounds durations up to one of a few steps, for the analytics.
class TimeManager {
 public:
  /// "5" up to "1200" seconds, "NaN" from there on.
  static std::string RoundTime(double second);

  static void OpenWindow() { _openTime = engine::clock::Local(); }
  /// How long the window was open.
  static std::string CloseWindow();

 private:
  static inline engine::Lasting<engine::clock::Ticks> _openTime{0};
};

}  // namespace game::core
