#include "engine/scene/Routine.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/container/Signal.hpp"

namespace engine {

enum Place { AfterTicks, AfterPhysicsStep, AtEndOfFrame };

/// A started routine, with the inner routines that it awaits. Only the innermost one runs.
struct RoutineTask {
  explicit RoutineTask(Routine routine) : outermost(std::move(routine)), innermost(outermost._handle) {
    innermost.promise().BelongTo(this);
  }

  void Wait(Place where, std::function<bool()> until = nullptr) {
    place = where;
    holds = std::move(until);
    since = clock::FrameNumber();
  }
  bool IsDue(int where) const {
    if (place != where) return false;
    if (where == AfterPhysicsStep) return true;
    return clock::FrameNumber() > since && (!holds || holds());
  }
  /// Throws what the outermost routine didn't catch.
  void Step() {
    stepping = true;
    innermost.resume();
    stepping = false;
    if (!outermost._handle.done()) return;
    ended = true;
    if (outermost._handle.promise().error) std::rethrow_exception(outermost._handle.promise().error);
  }

  Routine outermost;
  Routine::Handle innermost;
  const Component* owner = nullptr;
  Place place = AfterTicks;
  std::function<bool()> holds;
  std::int64_t since = 0;
  bool stepping = false;
  bool ended = false;
};

namespace {

/// Ends a task as soon as the object whose method it runs is gone.
class Watch : AnySignal {
 public:
  Watch(const void* whom, RoutineTask& task) : _task(task), _whom(whom, this) {}

 private:
  void DropGone() override { _task.ended = true; }

  RoutineTask& _task;
  Listening _whom;
};

}  // namespace

void Routine::promise_type::BelongTo(RoutineTask* running) {
  task = running;
  if (self) watch = std::make_shared<Watch>(self, *running);
}

std::coroutine_handle<> Routine::await_suspend(Handle outer) {
  RoutineTask* const task = outer.promise().task;
  _handle.promise().outer = outer;
  _handle.promise().BelongTo(task);
  return task->innermost = _handle;
}

void Routine::await_resume() const {
  if (_handle.promise().error) std::rethrow_exception(_handle.promise().error);
}

std::coroutine_handle<> Routine::promise_type::Return::await_suspend(Handle inner) const noexcept {
  const Handle outer = inner.promise().outer;
  if (!outer) return std::noop_coroutine();
  return inner.promise().task->innermost = outer;
}

auto Routine::promise_type::await_transform(NextFrame) -> Suspend {
  task->Wait(AfterTicks);
  return {};
}
auto Routine::promise_type::await_transform(EndOfFrame) -> Suspend {
  task->Wait(AtEndOfFrame);
  task->since = -1;  // the end of this same frame will do, unless that is running already
  return {};
}
auto Routine::promise_type::await_transform(PhysicsStep) -> Suspend {
  task->Wait(AfterPhysicsStep);
  return {};
}
auto Routine::promise_type::await_transform(Seconds wait) -> Suspend {
  task->Wait(AfterTicks, [end = clock::Game() + wait.seconds] { return clock::Game() >= end; });
  return {};
}
auto Routine::promise_type::await_transform(RealSeconds wait) -> Suspend {
  task->Wait(AfterTicks, [end = clock::Real() + wait.seconds] { return clock::Real() >= end; });
  return {};
}
auto Routine::promise_type::await_transform(Until wait) -> Suspend {
  task->Wait(AfterTicks, std::move(wait.holds));
  return {};
}

void RunningRoutine::Stop() {
  if (_task) _task->ended = true;
}
bool RunningRoutine::IsRunning() const { return _task && !_task->ended; }

Routines::~Routines() = default;

RunningRoutine Routines::Start(const Component* owner, Routine routine) {
  const auto task = std::make_shared<RoutineTask>(std::move(routine));
  task->owner = owner;
  _tasks.push_back(task);
  task->Step();
  return RunningRoutine(task);
}

void Routines::StopAll(const Component* owner) {
  for (const auto& task : _tasks)
    if (task->owner == owner) task->ended = true;
}

void Routines::Resume(int place) {
  const size_t count = _tasks.size();  // routines that start meanwhile have just run
  for (size_t index = 0; index < count; ++index) {
    const auto task = _tasks[index];
    if (task->ended || task->stepping) continue;
    try {
      if (task->IsDue(place)) task->Step();
    } catch (const std::exception& error) {
      task->ended = true;
      LogException("a routine", error);
    }
  }
  std::erase_if(_tasks, [](const auto& task) { return task->ended && !task->stepping; });
}

void Routines::ResumeAfterTicks() { Resume(AfterTicks); }
void Routines::ResumeAfterPhysicsStep() { Resume(AfterPhysicsStep); }
void Routines::ResumeAtEndOfFrame() { Resume(AtEndOfFrame); }

}  // namespace engine
