#include "game/core/CoRoutine.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "engine/base/Type.hpp"

namespace game::core {

bool Steps::MoveNext() {
  if (_frame->done()) return false;
  _frame->resume();
  if (const auto* error = std::any_cast<std::exception_ptr>(&Current())) std::rethrow_exception(*error);
  return !_frame->done();
}

CoRoutineException::CoRoutineException(std::vector<std::string> trace, std::exception_ptr inner)
    : std::runtime_error([&] {
        std::string names;
        for (const std::string& name : trace) names += (names.empty() ? "" : " -> ") + name;
        return "Coroutine Object Trace: " + names + "\n";
      }()),
      ObjectTrace(std::move(trace)),
      Inner(std::move(inner)) {}

void CoRoutine::Assert(bool condition, const std::string& message) {
  if (!condition) throw AssertException("Assert hit in CoRoutine!" + (message.empty() ? "" : " " + message));
}

const std::any& CoRoutine::ReturnValue() const {
  Assert(IsDone());
  return _returnValue;
}

std::vector<std::string> CoRoutine::Trace() const {
  std::vector<std::string> names;
  const auto add = [&](const Steps& steps) {
    if (!steps.Owner().empty() && (names.empty() || names.back() != steps.Owner()))
      names.push_back(steps.Owner());
  };
  std::for_each(_finished.begin(), _finished.end(), add);
  std::for_each(_processStack.rbegin(), _processStack.rend(), add);
  std::reverse(names.begin(), names.end());
  return names;
}

bool CoRoutine::Pump() {
  Assert(!IsDone());
  Steps top = _processStack.back();
  bool goesOn = false;
  try {
    goesOn = top.MoveNext();
  } catch (const CoRoutineException& error) {
    std::vector<std::string> trace = Trace();
    if (trace.empty()) throw;
    trace.insert(trace.end(), error.ObjectTrace.begin(), error.ObjectTrace.end());
    throw CoRoutineException(std::move(trace), error.Inner);
  } catch (...) {
    std::vector<std::string> trace = Trace();
    if (trace.empty()) throw;
    throw CoRoutineException(std::move(trace), std::current_exception());
  }
  if (!goesOn) {
    _processStack.pop_back();
    _finished.push_back(top);
  }
  // Also when `top` has just ended: if it yielded other steps last, their value is the one returned.
  if (const auto* inner = std::any_cast<Steps>(&top.Current())) _processStack.push_back(*inner);
  if (IsDone()) _returnValue = top.Current();
  return !IsDone();
}

Steps CoRoutineUtil::WaitSeconds(float seconds) {
  const double end = engine::clock::Real() + seconds;
  while (engine::clock::Real() < end) co_yield std::any();
}

Steps CoRoutineUtil::MakeParallelGroup(std::vector<Steps> routines) {
  std::vector<CoRoutine> running;
  for (Steps& routine : routines) running.emplace_back(std::move(routine));
  while (!running.empty()) {
    std::erase_if(running, [](CoRoutine& each) { return !each.Pump(); });
    co_yield std::any();
  }
}

void CoRoutineUtil::ExpectType(const std::type_info& expected, const std::type_info& found) {
  if (expected != found)
    throw AssertException(
        engine::Format("Unexpected type returned from coroutine!  Expected '{0}' and found '{1}'",
                       engine::ReadableName(expected), engine::ReadableName(found)));
}

void CoRoutineUtil::SyncWait(Steps routine) {
  CoRoutine running(std::move(routine));
  while (running.Pump()) {
  }
}

void CoRoutineUtil::SyncWaitWithTimeout(Steps routine, float timeout) {
  const auto end =
      engine::clock::Utc() + static_cast<engine::clock::Ticks>(timeout * engine::clock::kTicksPerSecond);
  CoRoutine running(std::move(routine));
  while (running.Pump())
    if (engine::clock::Utc() > end) throw TimeoutException();
}

}  // namespace game::core
