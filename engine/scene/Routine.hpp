// Long-running steps as coroutines. They take parameters by value, because they outlive the call.
//   Routine Blink(Ref<Image> image) {
//     co_await Seconds{0.5};
//     image->SetEnabled(false);
//     co_await NextFrame{};
//   }
// A routine that is a method ends with its object, wherever it was started.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

struct RoutineTask;

/// What a routine can wait for. All but `EndOfFrame` and `PhysicsStep` resume it after the services' ticks.
struct NextFrame {};
struct EndOfFrame {};  // after the layout: sizes of new texts and panels can be read
struct PhysicsStep {};
struct Seconds {  // of game time
  double seconds;
};
struct RealSeconds {
  double seconds;
};
struct Until {  // asked once a frame
  std::function<bool()> holds;
};

class Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
  Routine& operator=(Routine&&) = delete;
  ~Routine() {
    if (_handle) _handle.destroy();
  }

  // `co_await Other()` runs another routine to its end as part of this one; its errors arrive here.
  bool await_ready() const { return false; }
  std::coroutine_handle<> await_suspend(Handle outer);
  void await_resume() const;

 private:
  friend struct RoutineTask;
  explicit Routine(Handle handle) : _handle(handle) {}

  Handle _handle;
};

struct Routine::promise_type {
  struct Suspend {
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) const noexcept {}
    void await_resume() const noexcept {}
  };
  struct Return {
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(Handle inner) const noexcept;
    void await_resume() const noexcept {}
  };

  promise_type() = default;
  /// `self` is the object whose method the routine is, or else its first parameter.
  template <class Self, class... Others>
  promise_type(Self& self, Others&...) : self(&self) {}

  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() const { return {}; }
  Return final_suspend() const noexcept { return {}; }
  void return_void() const {}
  void unhandled_exception() { error = std::current_exception(); }

  Suspend await_transform(NextFrame);
  Suspend await_transform(EndOfFrame);
  Suspend await_transform(PhysicsStep);
  Suspend await_transform(Seconds wait);
  Suspend await_transform(RealSeconds wait);
  Suspend await_transform(Until wait);
  Routine await_transform(Routine&& inner) { return std::move(inner); }

  void BelongTo(RoutineTask* running);

  const void* self = nullptr;
  std::shared_ptr<void> watch;
  RoutineTask* task = nullptr;
  Handle outer;
  std::exception_ptr error;
};

/// The handle of a started routine. Stopping one that has ended is harmless; one that stops itself finishes
/// its present step.
class RunningRoutine {
 public:
  RunningRoutine() = default;
  explicit RunningRoutine(std::shared_ptr<RoutineTask> task) : _task(std::move(task)) {}

  void Stop();
  bool IsRunning() const;

 private:
  std::shared_ptr<RoutineTask> _task;
};

/// The running routines of the world; the frame loop resumes them.
class Routines {
 public:
  ~Routines();

  /// Runs to the first wait. An error there reaches the caller, a later one is logged and ends the routine.
  /// Without an owner the routine ends with the scene.
  RunningRoutine Start(const class Component* owner, Routine routine);
  void StopAll(const Component* owner);

  size_t Count() const { return _tasks.size(); }

  void ResumeAfterTicks();
  void ResumeAfterPhysicsStep();
  void ResumeAtEndOfFrame();

 private:
  void Resume(int place);

  std::vector<std::shared_ptr<RoutineTask>> _tasks;
};

}  // namespace engine
