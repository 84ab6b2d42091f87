// Values that change over time, and calls that come later. Each belongs to an object, component or scene and
// ends silently with it. The time is the game's unless told otherwise.
//   Tween(door).Turn({0, 90, 0}, 2).Ease(Easing::Linear).Then([this] { Opened(); });
//   Later(*this, 0.5, [this] { Close(); });
#pragma once

#include <functional>
#include <memory>

#include "engine/base/Color.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

enum class Easing {
  OutQuad,  // the game's usual one
  Linear,
  InQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InSine,
  OutSine,
  InOutSine,
  InExpo,
  OutExpo,
  InOutExpo,
  OutBack,  // a little too far, then back
  Smooth,   // t * t * (3 - 2 * t)
  Flash     // falls against the end and bounces once
};
NAMES(Easing, OutQuad, Linear, InQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InSine, OutSine, InOutSine,
      InExpo, OutExpo, InOutExpo, OutBack, Smooth, Flash)
float Ease(Easing easing, float part);

struct TweenState;

/// The handle of a tween or delayed call. Copies share one tween, which goes on without any handle.
class RunningTween {
 public:
  RunningTween() = default;
  explicit RunningTween(std::shared_ptr<TweenState> state) : _state(std::move(state)) {}

  RunningTween& Ease(Easing easing);
  RunningTween& EaseBy(Curve curve);
  RunningTween& After(double seconds);         // waits before it begins
  RunningTween& Loop(int times = -1);          // -1 is endless; starts from the beginning each time
  RunningTween& BackAndForth(int times = -1);  // forth and back count as two
  RunningTween& RealTime();
  /// Calls `done` at the end, but not after `Stop()`. A tween that `done` starts begins at the exact moment
  /// of the end, not at the next frame, so that chains of tweens don't fall behind.
  RunningTween& Then(std::function<void()> done);

  /// Leaves the value where it is. `complete` jumps to the end first and runs what `Then` was given.
  void Stop(bool complete = false);
  void Pause();
  void Resume();
  bool IsRunning() const;

 private:
  friend class Sequence;
  std::shared_ptr<TweenState> _state;
};

/// Starts tweens on one target, by which `StopTweens` finds them. Values go from where they stand when the
/// tween begins.
class Tween {
 public:
  explicit Tween(Object& target) : _target(target), _object(target) {}
  explicit Tween(Component& target) : _target(target), _object(target.Owner()) {}

  RunningTween Move(const glm::vec3& position, double seconds);  // in the world
  RunningTween MoveLocal(const glm::vec3& position, double seconds);
  RunningTween Scale(const glm::vec3& scale, double seconds);
  RunningTween Turn(const glm::vec3& angles, double seconds);  // in the world, the short way round
  RunningTween TurnLocal(const glm::vec3& angles, double seconds);
  RunningTween TurnBy(const glm::vec3& angles, double seconds);  // 360 is a full turn
  RunningTween LookAt(const glm::vec3& point, double seconds);
  /// Shakes the object within its parent's x and y, and ends where it began: `vibrato` jerks a second, up to
  /// `strength` far and ever weaker, each back across the middle within `randomness` degrees.
  RunningTween Shake(double seconds, float strength, int vibrato, float randomness);
  /// Any number: `set` gets values from `from` to `to`.
  RunningTween Value(float from, float to, double seconds, std::function<void(float)> set);
  RunningTween Colors(const Color& from, const Color& to, double seconds,
                      std::function<void(const Color&)> set);

 private:
  RunningTween Vector(glm::vec3 (*get)(const Object&), void (*set)(Object&, const glm::vec3&),
                      const glm::vec3& to, double seconds);
  RunningTween Rotation(std::function<glm::vec3(const Object&)> angles, bool local, double seconds);
  RunningTween Run(double seconds, std::function<void(float part)> set);

  Ref<Alive> _target;
  Ref<Object> _object;
};

/// Steps one after the other: tweens, pauses and calls. A step whose target has gone is passed over.
class Sequence {
 public:
  explicit Sequence(Component& owner);
  Sequence& Add(const RunningTween& tween);   // after all steps so far
  Sequence& With(const RunningTween& tween);  // together with the last one added
  Sequence& Wait(double seconds);
  Sequence& Call(std::function<void()> call);
  RunningTween Run();

 private:
  struct Steps;

  Ref<Component> _owner;
  std::shared_ptr<Steps> _steps;
};

void StopTweens(const Alive& target, bool complete = false);
void PauseTweens(const Alive& target);
void ResumeTweens(const Alive& target);

/// A call that comes later, in game or real time; dropped when its owner has ended. Without an owner it
/// belongs to the scene.
RunningTween Later(Component& owner, double seconds, std::function<void()> call);
RunningTween Later(double seconds, std::function<void()> call);
/// Calls again and again, first after `after` seconds, then every `every`. A long frame makes up for all the
/// calls that were due in it.
RunningTween Repeat(Component& owner, double after, double every, std::function<void()> call);

/// For the frame loop: moves all tweens and delayed calls on by this frame.
void AdvanceTweens();
/// At the end of the scene: drops the tweens and calls that belong to it, without running them.
void DropTweens();

}  // namespace engine
