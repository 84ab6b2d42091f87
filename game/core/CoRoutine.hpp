// Steps that are advanced by hand, without the engine's frames, and what happens when one of them fails.
//   CoRoutine routine(Fetch());
//   while (routine.Pump()) {}
#pragma once

#include <any>
#include <coroutine>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <typeinfo>
#include <vector>

namespace game::core {

/// A sequence that yields values; yielding another sequence waits for that one.
class Steps {
 public:
  struct promise_type {
    Steps get_return_object() { return Steps(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() const { return {}; }
    std::suspend_always final_suspend() const noexcept { return {}; }
    std::suspend_always yield_value(std::any next) {
      value = std::move(next);
      return {};
    }
    void return_void() const {}
    /// Keeps the error for `MoveNext` to raise. Thrown from here, it would destroy what the steps hold twice.
    void unhandled_exception() { value = std::current_exception(); }

    std::any value;  // what was yielded last, or the error that ended the steps
  };

  /// Names the class whose method this is, for the trace of an error.
  Steps Of(std::string owner) && {
    _owner = std::move(owner);
    return std::move(*this);
  }
  const std::string& Owner() const { return _owner; }

  bool MoveNext();  // false at the end
  const std::any& Current() const { return _frame->promise().value; }

 private:
  using Frame = std::coroutine_handle<promise_type>;
  explicit Steps(Frame frame)
      : _frame(new Frame(frame), [](Frame* owned) {
          owned->destroy();
          delete owned;
        }) {}

  std::shared_ptr<Frame> _frame;
  std::string _owner;
};

/// An error inside steps, with the classes they belong to, the outermost first.
struct CoRoutineException : std::runtime_error {
  CoRoutineException(std::vector<std::string> trace, std::exception_ptr inner);

  std::vector<std::string> ObjectTrace;
  std::exception_ptr Inner;
};
struct AssertException : std::logic_error {
  using std::logic_error::logic_error;
};
struct TimeoutException : std::runtime_error {
  TimeoutException() : std::runtime_error("the wait took too long") {}
};

class CoRoutine {
 public:
  explicit CoRoutine(Steps routine) { _processStack.push_back(std::move(routine)); }

  /// Runs one step. True while work remains.
  bool Pump();
  bool IsDone() const { return _processStack.empty(); }
  const std::any& ReturnValue() const;  // the value that was yielded last

  static void Assert(bool condition, const std::string& message = "");

 private:
  std::vector<std::string> Trace() const;

  std::vector<Steps> _processStack;  // the last element runs
  std::vector<Steps> _finished;
  std::any _returnValue;
};

struct CoRoutineUtil {
  static Steps WaitSeconds(float seconds);  // of real time, from the first step on
  static Steps MakeParallelGroup(std::vector<Steps> routines);
  /// Runs `routine` for callers who expect a T: each step yields a default T, the last one the final value.
  template <class T>
  static Steps Wrap(Steps routine) {
    CoRoutine running(std::move(routine));
    while (running.Pump()) co_yield T();
    const std::any& value = running.ReturnValue();
    if (value.has_value()) ExpectType(typeid(T), value.type());
    co_yield value.has_value() ? std::any_cast<T>(value) : T();
  }
  /// Runs `routine` to its end at once, without letting a frame pass.
  static void SyncWait(Steps routine);
  static void SyncWaitWithTimeout(Steps routine, float timeout);
  /// Runs `routine` to its end and returns its last value, or a default T without one. Throws a
  /// std::bad_any_cast for a value of another type.
  template <class T>
  static T SyncWaitGet(Steps routine) {
    CoRoutine running(std::move(routine));
    while (running.Pump()) {
    }
    const std::any& value = running.ReturnValue();
    return value.has_value() ? std::any_cast<T>(value) : T();
  }

 private:
  static void ExpectType(const std::type_info& expected, const std::type_info& found);
};

}  // namespace game::core
