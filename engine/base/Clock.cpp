#include "engine/base/Clock.hpp"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <ctime>
#include <utility>

#include "engine/base/RestTime.hpp"
#include "engine/base/Text.hpp"
#include "engine/base/UnscaledTime.hpp"

namespace engine::clock {
namespace {

using Tick = std::chrono::duration<Ticks, std::ratio<1, kTicksPerSecond>>;

struct State {
  double game = 0, unscaled = 0;
  float frame = 0, unscaledFrame = 0, realFrame = 0, scale = 1;
  std::int64_t number = 0;
  Ticks zone = 0, server = 0;
};
State now;
bool isUnscaled = false;

// Other threads ask for these, too.
std::atomic<double> real = 0, rested = 0;
std::atomic<bool> detached = false;
std::atomic<Ticks> detachedUtc = 0;

Ticks SystemUtc() {
  const auto since = std::chrono::system_clock::now().time_since_epoch();
  return kUnixEpoch + std::chrono::duration_cast<Tick>(since).count();
}

Ticks SystemZone(Ticks utc) {
  const std::time_t seconds = (utc - kUnixEpoch) / kTicksPerSecond;
  std::tm local{};
  localtime_r(&seconds, &local);
  return local.tm_gmtoff * kTicksPerSecond;
}

Ticks SystemSteady() {
  timespec since{};
  clock_gettime(CLOCK_BOOTTIME, &since);
  return since.tv_sec * kTicksPerSecond + since.tv_nsec / 100;
}

}  // namespace

void UseUnscaledTime(bool on) { isUnscaled = on; }
void AddRest(double seconds) { rested += seconds; }
double RealWithRest() { return real + rested; }

double Game() { return isUnscaled ? now.unscaled : now.game; }
float Delta() { return isUnscaled ? now.unscaledFrame : now.frame; }
double Real() { return real; }
float RealDelta() { return now.realFrame; }
Ticks Utc() { return detached ? detachedUtc.load() : SystemUtc(); }
Ticks Local() { return LocalAt(Utc()); }
Ticks LocalAt(Ticks utc) { return utc + (detached ? now.zone : SystemZone(utc)); }
Ticks Steady() { return detached ? static_cast<Ticks>(real * kTicksPerSecond) : SystemSteady(); }
Ticks Server() { return Utc() + now.server; }
void SetServer(Ticks server) { now.server = server - Utc(); }

double Measured() {
  const auto since = std::chrono::steady_clock::now().time_since_epoch();
  return std::chrono::duration<double>(since).count();
}

std::string DateText(Ticks time) {
  using namespace std::chrono;
  const sys_seconds since(floor<seconds>(Tick(time - kUnixEpoch)));
  const auto today = floor<days>(since);
  const year_month_day date(today);
  const hh_mm_ss hour(since - today);
  return Format("{0}-{1:D2}-{2:D2}_{3:D2}-{4:D2}-{5:D2}", int(date.year()), unsigned(date.month()),
                unsigned(date.day()), hour.hours().count(), hour.minutes().count(), hour.seconds().count());
}

int DayOfYear(Ticks time) {
  using namespace std::chrono;
  const auto today = floor<days>(sys_time<Tick>(Tick(time - kUnixEpoch)));
  return (today - sys_days(year_month_day(today).year() / 1 / 1)).count() + 1;
}

std::int64_t FrameNumber() { return now.number; }
float Scale() { return now.scale; }
void SetScale(float scale) { now.scale = scale; }

void Advance(double seconds) {
  ++now.number;
  now.realFrame = static_cast<float>(seconds);
  real += seconds;
  const double unscaled = std::min(seconds, kLongestFrame), game = unscaled * now.scale;
  now.frame = static_cast<float>(game);
  now.game += game;
  now.unscaledFrame = static_cast<float>(unscaled);
  now.unscaled += unscaled;
  if (detached) detachedUtc += static_cast<Ticks>(seconds * kTicksPerSecond + 0.5);
}

PhysicsStep::PhysicsStep(float seconds) : _frame(std::exchange(now.frame, seconds)) {}
PhysicsStep::~PhysicsStep() { now.frame = _frame; }

void Detach(Ticks utc, int zoneMinutes) {
  detached = true;
  detachedUtc = utc;
  SetZone(zoneMinutes);
}
void Set(Ticks utc) { detachedUtc = utc; }
void SetZone(int minutes) { now.zone = minutes * 60 * kTicksPerSecond; }
void Reset() {
  now = State();
  real = 0;
  detached = false;
}

}  // namespace engine::clock
