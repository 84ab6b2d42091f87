// The clocks of the game, told apart by name. The rules of the game use only these, not the system's time.
#pragma once

#include <cstdint>
#include <string>

namespace engine::clock {

/// 100 ns; wall clocks count them since the start of year 1.
using Ticks = std::int64_t;
inline constexpr Ticks kTicksPerSecond = 10'000'000, kTicksPerDay = 24 * 60 * 60 * kTicksPerSecond;
inline constexpr Ticks kUnixEpoch = 621'355'968'000'000'000;  // the start of 1970

/// Seconds of the game since the start, scaled by `SetScale`. An open window doesn't stop this clock.
double Game();
/// The delta time: seconds of game time that this frame took; inside a physics step, the length of the step.
float Delta();
/// Unscaled seconds since the start, without those of rest. This and `Utc` may be asked from any thread.
double Real();
/// Real seconds that this frame took.
float RealDelta();
/// The device's wall clock in its own time zone. It jumps with the zone and with summer time.
Ticks Local();
/// What `Local` showed, or will show, at a moment of universal time.
Ticks LocalAt(Ticks utc);
/// The device's wall clock in universal time.
Ticks Utc();
/// Ticks since some moment. Nobody can set this clock, and unlike `Real` it counts the hours in which the
/// machine sleeps or the game rests behind another window. It may be asked from any thread.
Ticks Steady();
/// The server's clock: universal time plus what `SetServer` found it to be ahead.
Ticks Server();
void SetServer(Ticks now);

/// Seconds by the processor's steady clock, for pacing and measuring frames. No rule of the game uses them.
double Measured();

/// Such as "2024-05-31_17-04-09", which can be part of a file name.
std::string DateText(Ticks time);
int DayOfYear(Ticks time);  // from 1

std::int64_t FrameNumber();
float Scale();
void SetScale(float scale);

/// Called by the frame loop once a frame: moves the game and real clocks on. Frames longer than a quarter of
/// a second move game time by that quarter only.
void Advance(double seconds);

/// While a PhysicsStep lives, `Delta` returns the length of that step.
class PhysicsStep {
 public:
  explicit PhysicsStep(float seconds);
  ~PhysicsStep();
  PhysicsStep(const PhysicsStep&) = delete;

 private:
  const float _frame;
};

/// Scripts and tests: wall clocks no longer follow the system but move only with `Advance`, from `utc` on.
void Detach(Ticks utc, int zoneMinutes = 0);
/// Tests, after `Detach`: sets the wall clocks, as if the player had set the device's clock.
void Set(Ticks utc);
void SetZone(int minutes);
/// Follows the system again; the seconds since the start begin at 0.
void Reset();

}  // namespace engine::clock
