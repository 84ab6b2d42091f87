#include "engine/scene/Tween.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Tally.hpp"

namespace engine {
namespace {

constexpr double kTiny = 1e-6;  // seconds by which sums of frame times may be off

auto& Running() {
  static auto& running = *new std::vector<std::shared_ptr<TweenState>>;
  return running;
}

const Tally kTweens("tweens and delayed calls", [] { return Counts{{"", Running().size()}}; });

/// While a callback runs: how many seconds ago it was due.
double late = 0;

}  // namespace

struct TweenState {
  double seconds = 0, wait = 0;
  int rounds = 1;  // -1 is endless
  bool back = false;
  bool realTime = false;
  Easing easing = Easing::OutQuad;
  std::optional<Curve> curve;
  std::function<void(float part)> set;
  std::function<void()> atRound, done;

  std::optional<Ref<Alive>> target;             // none when it belongs to the scene
  bool isCall = false;                          // a delayed call, which `StopTweens` leaves alone
  std::optional<std::weak_ptr<void>> sequence;  // the sequence that the tween is a step of
  double time = std::min(late, double(clock::RealDelta()));
  std::int64_t since = clock::FrameNumber();
  int roundsDone = 0;
  bool paused = false;
  bool ended = false;

  double End() const { return wait + seconds * rounds; }
  bool IsOver() const { return ended || (target && !*target) || (sequence && sequence->expired()); }

  void Set(float part) const {
    if (set) set(curve ? curve->At(part) : Ease(easing, part));
  }

  /// Puts the value where it stands `now` seconds after the start. False once the end is reached.
  bool MoveTo(double now) {
    if (now < time) roundsDone = 0;
    time = now;
    while (roundsDone != rounds && now - wait >= (roundsDone + 1) * seconds - kTiny) {
      ++roundsDone;
      Set(back && roundsDone % 2 == 0 ? 0 : 1);
      if (atRound) Call(atRound, wait + roundsDone * seconds);
      if (IsOver()) return true;
      if (seconds <= 0 && rounds < 0) return true;  // rounds without length run only once a frame
    }
    if (roundsDone == rounds) return false;
    const auto part = static_cast<float>((now - wait) / seconds - roundsDone);
    if (part >= 0) Set(back && roundsDone % 2 ? 1 - part : part);
    return true;
  }

  /// Runs a callback that was due at the time `due`. An exception ends this call alone.
  void Call(const std::function<void()>& call, double due) const {
    const double before = std::exchange(late, std::max(0., time - due));
    try {
      call();
    } catch (const std::exception& error) {
      LogException("a delayed call", error);
    }
    late = before;
  }

  void Finish() {
    ended = true;
    if (done) Call(done, End());
  }
};

namespace {

RunningTween Start(std::shared_ptr<TweenState> state) {
  Running().push_back(state);
  return RunningTween(std::move(state));
}

void Advance(TweenState& tween) {
  if (tween.IsOver() || tween.paused || tween.sequence) return;
  const double frame = tween.since == clock::FrameNumber() ? 0
                       : tween.realTime                    ? clock::RealDelta()
                                                           : clock::Delta();
  try {
    if (!tween.MoveTo(tween.time + frame)) tween.Finish();
  } catch (const std::exception& error) {
    tween.ended = true;
    LogException("a tween", error);
  }
}

template <class Function>
void EachOf(const Alive& target, Function call) {
  const Ref<Alive> wanted(const_cast<Alive&>(target));
  const auto running = Running();
  for (const auto& tween : running)
    if (!tween->isCall && tween->target && tween->target->IsSame(wanted)) call(RunningTween(tween));
}

}  // namespace

float Ease(Easing easing, float t) {
  const float rest = 1 - t;
  constexpr float kPi = std::numbers::pi_v<float>;
  switch (easing) {
    case Easing::Linear:
      return t;
    case Easing::OutQuad:
      return 1 - rest * rest;
    case Easing::InQuad:
      return t * t;
    case Easing::InOutQuad:
      return t < 0.5f ? 2 * t * t : 1 - 2 * rest * rest;
    case Easing::InCubic:
      return t * t * t;
    case Easing::OutCubic:
      return 1 - rest * rest * rest;
    case Easing::InOutCubic:
      return t < 0.5f ? 4 * t * t * t : 1 - 4 * rest * rest * rest;
    case Easing::InSine:
      return 1 - std::cos(t * kPi / 2);
    case Easing::OutSine:
      return std::sin(t * kPi / 2);
    case Easing::InOutSine:
      return (1 - std::cos(t * kPi)) / 2;
    case Easing::InExpo:
      return t <= 0 ? 0 : std::exp2(10 * t - 10);
    case Easing::OutExpo:
      return t >= 1 ? 1 : 1 - std::exp2(-10 * t);
    case Easing::InOutExpo:
      return t <= 0 ? 0 : t >= 1 ? 1 : t < 0.5f ? std::exp2(20 * t - 11) : 1 - std::exp2(9 - 20 * t);
    case Easing::OutBack:
      return 1 - rest * rest * (2.7f * rest - 1.7f);
    case Easing::Smooth:
      return t * t * (3 - 2 * t);
    case Easing::Flash: {
      constexpr float kHit = 0.8f, kBounce = 0.06f;
      if (t < kHit) return t * t / (kHit * kHit);
      const float swing = (t - kHit) / (1 - kHit);
      return 1 - kBounce * 4 * swing * (1 - swing);
    }
  }
  return t;
}

RunningTween& RunningTween::Ease(Easing easing) {
  _state->easing = easing;
  return *this;
}
RunningTween& RunningTween::EaseBy(Curve curve) {
  _state->curve = std::move(curve);
  return *this;
}
RunningTween& RunningTween::After(double seconds) {
  _state->wait = seconds;
  return *this;
}
RunningTween& RunningTween::Loop(int times) {
  _state->rounds = times;
  return *this;
}
RunningTween& RunningTween::BackAndForth(int times) {
  _state->back = true;
  return Loop(times);
}
RunningTween& RunningTween::RealTime() {
  _state->realTime = true;
  return *this;
}
RunningTween& RunningTween::Then(std::function<void()> done) {
  _state->done = std::move(done);
  return *this;
}

void RunningTween::Stop(bool complete) {
  if (!IsRunning()) return;
  if (complete) {
    _state->Set(_state->back && _state->rounds % 2 == 0 ? 0 : 1);
    _state->Finish();
  }
  _state->ended = true;
}
void RunningTween::Pause() {
  if (_state) _state->paused = true;
}
void RunningTween::Resume() {
  if (_state) _state->paused = false;
}
bool RunningTween::IsRunning() const { return _state && !_state->IsOver(); }

RunningTween Tween::Run(double seconds, std::function<void(float part)> set) {
  auto state = std::make_shared<TweenState>();
  state->seconds = seconds;
  state->target = _target;
  state->set = std::move(set);
  return Start(std::move(state));
}

RunningTween Tween::Vector(glm::vec3 (*get)(const Object&), void (*set)(Object&, const glm::vec3&),
                           const glm::vec3& to, double seconds) {
  return Run(seconds, [=, object = _object, from = std::optional<glm::vec3>()](float part) mutable {
    if (!from) from = get(*object);
    set(*object, part == 1 ? to : *from + (to - *from) * part);
  });
}

RunningTween Tween::Move(const glm::vec3& position, double seconds) {
  return Vector([](const Object& object) { return object.Position(); },
                [](Object& object, const glm::vec3& value) { object.SetPosition(value); }, position, seconds);
}
RunningTween Tween::MoveLocal(const glm::vec3& position, double seconds) {
  return Vector([](const Object& object) { return object.LocalPosition(); },
                [](Object& object, const glm::vec3& value) { object.SetLocalPosition(value); }, position,
                seconds);
}
RunningTween Tween::Scale(const glm::vec3& scale, double seconds) {
  return Vector([](const Object& object) { return object.LocalScale(); },
                [](Object& object, const glm::vec3& value) { object.SetLocalScale(value); }, scale, seconds);
}
RunningTween Tween::TurnBy(const glm::vec3& angles, double seconds) {
  return Run(seconds, [=, object = _object, from = std::optional<glm::vec3>()](float part) mutable {
    if (!from) from = object->LocalAngles();
    object->SetLocalAngles(*from + angles * part);
  });
}

RunningTween Tween::Rotation(std::function<glm::vec3(const Object&)> angles, bool local, double seconds) {
  struct Way {
    glm::quat from, to;
    glm::vec3 angles;
  };
  return Run(seconds, [=, object = _object, way = std::optional<Way>()](float part) mutable {
    if (!way) {
      const glm::vec3 end = angles(*object);
      way = {local ? object->LocalRotation() : object->Rotation(), FromAngles(end), end};
    }
    if (part == 1) return local ? object->SetLocalAngles(way->angles) : object->SetAngles(way->angles);
    const glm::quat turn = glm::slerp(way->from, way->to, part);
    local ? object->SetLocalRotation(turn) : object->SetRotation(turn);
  });
}

RunningTween Tween::Turn(const glm::vec3& angles, double seconds) {
  return Rotation([=](const Object&) { return angles; }, false, seconds);
}
RunningTween Tween::TurnLocal(const glm::vec3& angles, double seconds) {
  return Rotation([=](const Object&) { return angles; }, true, seconds);
}
RunningTween Tween::LookAt(const glm::vec3& point, double seconds) {
  return Rotation([=](const Object& object) { return object.AnglesTowards(point); }, false, seconds);
}

RunningTween Tween::Shake(double seconds, float strength, int vibrato, float randomness) {
  const int jerks = std::max(1, static_cast<int>(seconds * vibrato));
  std::vector<glm::vec3> places{glm::vec3(0)};
  float direction = Chance().Float(0, 360);
  for (int jerk = 1; jerk < jerks; ++jerk) {
    direction += 180 + Chance().Float(-randomness, randomness);
    const float angle = glm::radians(direction), far = strength * (1 - float(jerk) / jerks);
    places.emplace_back(far * std::cos(angle), far * std::sin(angle), 0);
  }
  places.emplace_back(0);
  return Run(seconds,
             [=, object = _object, from = std::optional<glm::vec3>()](float part) mutable {
               if (!from) from = object->LocalPosition();
               const float at = part * jerks;
               const int jerk = std::min(static_cast<int>(at), jerks - 1);
               object->SetLocalPosition(*from + glm::mix(places[jerk], places[jerk + 1], at - jerk));
             })
      .Ease(Easing::Linear);
}

RunningTween Tween::Value(float from, float to, double seconds, std::function<void(float)> set) {
  return Run(seconds, [=](float part) { set(part == 1 ? to : from + (to - from) * part); });
}
RunningTween Tween::Colors(const Color& from, const Color& to, double seconds,
                           std::function<void(const Color&)> set) {
  return Run(seconds, [=](float part) { set(Mix(from, to, part)); });
}

struct Sequence::Steps {
  struct Step {
    double start;
    std::shared_ptr<TweenState> tween;
    bool over = false;
  };

  /// Brings every step to where it stands `now` seconds after the start. An earlier time than before begins
  /// the sequence again.
  void MoveTo(double now) {
    if (now < at) Rewind();
    at = now;
    for (size_t index = 0; index < all.size(); ++index) {
      Step& step = all[index];
      if (step.over || now < step.start - kTiny || step.tween->IsOver()) continue;
      step.over = !step.tween->MoveTo(now - step.start);
      if (step.over && step.tween->done) step.tween->Call(step.tween->done, step.tween->End());
    }
  }
  /// Takes all steps back to their start, the last one first, so that a value that several steps move ends
  /// where it was at first.
  void Rewind() {
    for (auto step = all.rbegin(); step != all.rend(); ++step) {
      step->over = false;
      if (!step->tween->IsOver()) step->tween->MoveTo(0);
    }
  }

  std::vector<Step> all;
  double last = 0, length = 0, at = 0;
};

Sequence::Sequence(Component& owner) : _owner(owner), _steps(std::make_shared<Steps>()) {}

Sequence& Sequence::Add(const RunningTween& tween) {
  _steps->last = _steps->length;
  return With(tween);
}
Sequence& Sequence::With(const RunningTween& tween) {
  TweenState& state = *tween._state;
  state.sequence = _steps;
  state.time = 0;
  _steps->all.push_back({_steps->last, tween._state});
  _steps->length = std::max(_steps->length, _steps->last + state.End());
  return *this;
}
Sequence& Sequence::Wait(double seconds) {
  _steps->length += seconds;
  return *this;
}
Sequence& Sequence::Call(std::function<void()> call) { return Add(Later(*_owner, 0, std::move(call))); }

RunningTween Sequence::Run() {
  const auto play = [steps = _steps](float part) { steps->MoveTo(part * steps->length); };
  return Tween(*_owner).Value(0, 1, _steps->length, play).Ease(Easing::Linear);
}

void StopTweens(const Alive& target, bool complete) {
  EachOf(target, [=](RunningTween tween) { tween.Stop(complete); });
}
void PauseTweens(const Alive& target) {
  EachOf(target, [](RunningTween tween) { tween.Pause(); });
}
void ResumeTweens(const Alive& target) {
  EachOf(target, [](RunningTween tween) { tween.Resume(); });
}

RunningTween Later(double seconds, std::function<void()> call) {
  auto state = std::make_shared<TweenState>();
  state->wait = seconds;
  state->isCall = true;
  state->done = std::move(call);
  return Start(std::move(state));
}
RunningTween Later(Component& owner, double seconds, std::function<void()> call) {
  const RunningTween later = Later(seconds, std::move(call));
  Running().back()->target = Ref<Alive>(owner);
  return later;
}
RunningTween Repeat(Component& owner, double after, double every, std::function<void()> call) {
  RunningTween repeated = Later(owner, after - every, nullptr).Loop();
  TweenState& state = *Running().back();
  state.seconds = every;
  state.atRound = std::move(call);
  return repeated;
}

void AdvanceTweens() {
  auto& running = Running();
  const size_t count = running.size();  // tweens that start meanwhile begin with the next frame
  for (size_t index = 0; index < count; ++index) Advance(*std::shared_ptr(running[index]));
  std::erase_if(running, [](const auto& tween) {
    if (!tween->IsOver()) return false;
    // A handle may keep the tween, but not the objects that its functions have captured.
    tween->set = nullptr;
    tween->atRound = tween->done = nullptr;
    return true;
  });
}

void DropTweens() {
  for (const auto& tween : Running())
    if (!tween->target) tween->ended = true;
}

}  // namespace engine
