// Values that change over time, and calls that come later. Each belongs to an object, component or scene and
// ends silently with it; a dead target ends its tween. The time is the game's unless told otherwise.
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
  OutBack,
  Smooth /* t*t*(3-2t) */,
  Flash
};
NAMES(Easing, OutQuad, Linear, InQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InSine, OutSine, InOutSine,
      InExpo, OutExpo, InOutExpo, OutBack, Smooth, Flash)
float Ease(Easing easing, float part);

struct TweenState;

/// What runs. Copies share one tween; letting go of the handle doesn't stop it.
class RunningTween {
 public:
  RunningTween() = default;
  explicit RunningTween(std::shared_ptr<TweenState> state) : _state(std::move(state)) {}

  RunningTween& Ease(Easing easing);
  RunningTween& EaseBy(Curve curve);
  RunningTween& After(double seconds);  // waits before it begins
  RunningTween& Loop(int times = -1);   // -1 is endless; starts from the beginning each time
  RunningTween& BackAndForth(int times = -1);
  RunningTween& RealTime();
  RunningTween& Then(std::function<void()> done);  // not called when stopped

  /// Leaves the value where it is. `complete` jumps to the end first and runs what `Then` was given.
  void Stop(bool complete = false);
  void Pause();
  void Resume();
  bool IsRunning() const;

 private:
  std::shared_ptr<TweenState> _state;
};

/// Starts tweens on one target, which "stop all of this target" then finds.
class Tween {
 public:
  explicit Tween(Object& target) : _target(&target), _object(&target) {}
  explicit Tween(Component& target) : _target(&target), _object(&target.Owner()) {}

  // From the present value to the given one.
  RunningTween Move(const glm::vec3& position, double seconds);  // in the world
  RunningTween MoveLocal(const glm::vec3& position, double seconds);
  RunningTween Scale(const glm::vec3& scale, double seconds);
  RunningTween Turn(const glm::vec3& angles, double seconds);  // in the world, the short way round
  RunningTween TurnLocal(const glm::vec3& angles, double seconds);
  RunningTween TurnBy(const glm::vec3& angles, double seconds);  // a full turn is a full turn
  RunningTween LookAt(const glm::vec3& point, double seconds);
  RunningTween Shake(double seconds, float strength, int vibrato, float randomness);
  /// Any number: `set` gets values from `from` to `to`.
  RunningTween Value(float from, float to, double seconds, std::function<void(float)> set);
  RunningTween Colors(const Color& from, const Color& to, double seconds,
                      std::function<void(const Color&)> set);

 private:
  Ref<Alive> _target;
  Ref<Object> _object;
};

/// Steps one after the other: tweens, pauses and calls.
class Sequence {
 public:
  explicit Sequence(Component& owner);
  Sequence& Add(RunningTween tween);   // after what stands there so far
  Sequence& With(RunningTween tween);  // together with the last one added
  Sequence& Wait(double seconds);
  Sequence& Call(std::function<void()> call);
  RunningTween Run();

 private:
  std::shared_ptr<TweenState> _state;
};

void StopTweens(const Alive& target, bool complete = false);
void PauseTweens(const Alive& target);
void ResumeTweens(const Alive& target);

/// A call that comes later, in game or real time; dropped when its owner has ended. Without an owner it
/// belongs to the scene.
RunningTween Later(Component& owner, double seconds, std::function<void()> call);
RunningTween Later(double seconds, std::function<void()> call);

/// For the frame loop: moves everything on by this frame.
void AdvanceTweens();
/// The scene ends: drops what belongs to it, without calls.
void DropTweens();

}  // namespace engine
