// Countdowns that can outlive scenes and restarts. `EndGameTimer` fires with the id of each that ends.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/core/WindowSignals.hpp"

namespace game::core {

struct EndGameTimer : engine::Signal<int> {};

/// The game goes on after so many seconds without a frame, such as those behind another window.
struct StoodStill : engine::Signal<double> {};

struct GameTime {
  int Id = 0;              // from 1; ids of ended timers are used again
  Ticks Seconds = 0;       // how long the timer runs, in ticks
  bool WithPause = false;  // holds while the game is paused
  Ticks StartTime = 0;     // moved on by pauses
  Ticks PauseTime = 0;     // when the present pause began, 0 when not held
  std::string Scene;       // where the timer may end, or "@All"
  bool NotSavedTimer = false;

  Ticks End() const { return StartTime + Seconds; }
  bool IsHere() const;  // in the scene in which the timer may end
  FIELDS(GameTime, Id, Seconds, WithPause, StartTime, PauseTime, Scene, NotSavedTimer)
};

class GameTimer : public engine::Component {
 public:
  static constexpr const char* SAVE_KEY = "gametimers.timersforsave";
  static constexpr const char* ALLSCENES_KEY = "@All";

  void Inject(IDataService& dataService, Pause& onPause, EndGameTimer& endGameTimer, StoodStill& stoodStill,
              DateTimeProvider& timeProvider);

  int Start(float seconds, bool withPause, bool forAllScenes);
  /// The timer ends without a signal when the game restarts, and with its scene unless it is for all scenes.
  int StartWithoutSave(float seconds, bool withPause, bool forAllScenes);
  void StopTimer(int timerId, bool isEndTimerFire);
  /// The timer ends that much later.
  void AddTicks(int id, Ticks ticks);

  const GameTime* GetTimer(int id) const;
  // Seconds, 0 for an unknown timer.
  float GetTime(int id) const;  // since `StartTime`, which pauses move on
  int GetTimeInInteger(int id) const { return static_cast<int>(GetTime(id)); }
  float GetRemainingTime(int id) const;  // negative when over, but not ended yet
  int GetRemainingTimeInInteger(int id) const { return static_cast<int>(GetRemainingTime(id)); }
  Ticks GetSecondsNow() const { return _timeProvider->GetTicks(); }  // ticks, in spite of the name
  bool IsPause() const { return _isPause; }

  void Save();
  void Load();

 private:
  struct GameTimers {
    std::vector<GameTime> Timers;
    FIELDS(GameTimers, Timers)
  };

  void OnFrame() override;
  void NoticeStandstill();
  void OnPause(bool isPause);
  void EndTimer(int id);
  GameTime* Find(int id);
  int Add(float seconds, bool withPause, bool forAllScenes, bool notSaved);
  int FreeId() const;

  IDataService* _dataService = nullptr;
  EndGameTimer* _endGameTimer = nullptr;
  StoodStill* _stoodStill = nullptr;
  DateTimeProvider* _timeProvider = nullptr;
  GameTimers _timers;
  bool _isPause = false;
  Ticks _lastFrame = 0, _lastSteady = 0;
};

}  // namespace game::core
