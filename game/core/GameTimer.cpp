#include "game/core/GameTimer.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::core {

COMPONENT(GameTimer)

namespace {

/// The scene that timers belong to. Free building has its own name, though it runs in the scene "Game", too.
std::string Here() {
  const std::string& scene = engine::Scenes::ActiveName();
  return SaveSwitches::SandboxEnabled && scene == "Game" ? "Sandbox" : scene;
}

}  // namespace

bool GameTime::IsHere() const { return Scene == GameTimer::ALLSCENES_KEY || Scene == Here(); }

void GameTimer::Inject(IDataService& dataService, Pause& onPause, EndGameTimer& endGameTimer,
                       StoodStill& stoodStill, DateTimeProvider& timeProvider) {
  _dataService = &dataService;
  _endGameTimer = &endGameTimer;
  _stoodStill = &stoodStill;
  _timeProvider = &timeProvider;
  onPause.Leave(this, &GameTimer::OnPause);
  onPause.Listen(this, &GameTimer::OnPause);
  endGameTimer.Leave(this, &GameTimer::EndTimer);
  endGameTimer.Listen(this, &GameTimer::EndTimer);
}

int GameTimer::FreeId() const {
  int id = 1;
  const auto isTaken = [&](const GameTime& timer) { return timer.Id == id; };
  while (std::any_of(_timers.Timers.begin(), _timers.Timers.end(), isTaken)) ++id;
  return id;
}

int GameTimer::Add(float seconds, bool withPause, bool forAllScenes, bool notSaved) {
  GameTime timer;
  timer.Id = FreeId();
  timer.Seconds =
      static_cast<Ticks>(engine::Round(seconds * static_cast<float>(engine::clock::kTicksPerSecond)));
  timer.WithPause = withPause;
  timer.StartTime = _timeProvider->GetTicks();
  timer.Scene = forAllScenes ? ALLSCENES_KEY : Here();
  timer.NotSavedTimer = notSaved;
  _timers.Timers.push_back(timer);
  Save();
  return timer.Id;
}

int GameTimer::Start(float seconds, bool withPause, bool forAllScenes) {
  return Add(seconds, withPause, forAllScenes, false);
}

int GameTimer::StartWithoutSave(float seconds, bool withPause, bool forAllScenes) {
  return Add(seconds, withPause, forAllScenes, true);
}

void GameTimer::StopTimer(int timerId, bool isEndTimerFire) {
  if (!Find(timerId)) return;
  if (isEndTimerFire)
    _endGameTimer->Fire(timerId);
  else
    EndTimer(timerId);
  Save();
}

void GameTimer::AddTicks(int id, Ticks ticks) {
  GameTime* const timer = Find(id);
  if (!timer) return engine::LogInfo("timer not found");
  timer->Seconds += ticks;  // not `StartTime`: a start in the future counts as a clock that was set back
  Save();
}

GameTime* GameTimer::Find(int id) {
  const auto timer = std::find_if(_timers.Timers.begin(), _timers.Timers.end(),
                                  [=](const GameTime& each) { return each.Id == id; });
  return timer == _timers.Timers.end() ? nullptr : &*timer;
}

const GameTime* GameTimer::GetTimer(int id) const { return const_cast<GameTimer*>(this)->Find(id); }

float GameTimer::GetTime(int id) const {
  const GameTime* const timer = GetTimer(id);
  return timer ? static_cast<float>(GetSecondsNow() - timer->StartTime) / engine::clock::kTicksPerSecond : 0;
}

float GameTimer::GetRemainingTime(int id) const {
  const GameTime* const timer = GetTimer(id);
  return timer ? static_cast<float>(timer->End() - GetSecondsNow()) / engine::clock::kTicksPerSecond : 0;
}

void GameTimer::EndTimer(int id) {
  std::erase_if(_timers.Timers, [=](const GameTime& timer) { return timer.Id == id; });
}

void GameTimer::OnPause(bool isPause) {
  _isPause = isPause;
  const Ticks now = GetSecondsNow();
  for (GameTime& timer : _timers.Timers) {
    if (!timer.WithPause) continue;
    if (isPause) {
      timer.PauseTime = now;
    } else if (timer.PauseTime != 0) {
      timer.StartTime += now - timer.PauseTime;
      timer.PauseTime = 0;
    }
  }
  Save();
}

/// Fires `StoodStill` after a time without frames. Timers that hold in a pause also hold during that time,
/// and all go on as before when the device's clock is set back.
void GameTimer::NoticeStandstill() {
  constexpr Ticks kLong = 2 * engine::clock::kTicksPerSecond;
  const Ticks now = GetSecondsNow(), steady = engine::clock::Steady();
  const Ticks before = std::exchange(_lastFrame, now), steadyBefore = std::exchange(_lastSteady, steady);
  if (before == 0) return;
  if (now < before || now - before > kLong) {
    for (GameTime& timer : _timers.Timers)
      if (timer.PauseTime == 0 && (timer.WithPause || now < before)) timer.StartTime += now - before;
    Save();
  }
  if (steady - steadyBefore > kLong)  // by the steady clock, which nobody can set
    _stoodStill->Fire(static_cast<double>(steady - steadyBefore) / engine::clock::kTicksPerSecond);
}

void GameTimer::OnFrame() {
  // The splash chooses which game goes on. Its stored timers must stay as they are until `Load`.
  if (engine::Scenes::ActiveName() == "Splash") return void(_lastFrame = 0);
  NoticeStandstill();
  // Unsaved timers end with their scene: nobody waits for them any more.
  std::erase_if(_timers.Timers, [](const GameTime& timer) { return timer.NotSavedTimer && !timer.IsHere(); });
  for (size_t index = 0; index < _timers.Timers.size();) {
    GameTime& timer = _timers.Timers[index];
    const bool isHeld = timer.WithPause && timer.PauseTime != 0;
    if (!isHeld) timer.StartTime = std::min(timer.StartTime, GetSecondsNow());  // a clock that was set back
    if (isHeld || !timer.IsHere() || timer.End() >= GetSecondsNow()) {
      ++index;
      continue;
    }
    const int id = timer.Id;
    _endGameTimer->Fire(id);  // `EndTimer` hears it too; others may start a timer, even under the same id
    Save();
  }
}

void GameTimer::Save() { _dataService->SetObject(SAVE_KEY, _timers); }

void GameTimer::Load() {
  _timers = _dataService->GetObject<GameTimers>(SAVE_KEY, {});
  std::erase_if(_timers.Timers, [](const GameTime& timer) { return timer.NotSavedTimer; });
}

}  // namespace game::core
