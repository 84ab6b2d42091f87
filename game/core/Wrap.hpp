// Steps made of others.
#pragma once

#include "engine/base/Text.hpp"
#include "engine/base/Type.hpp"
#include "game/core/Timestamp.hpp"

namespace game::core {

/// The same steps for whoever counts on a T: each yields one, the last one the T that they end with.
template <class T>
Steps Wrap(Steps routine) {
  CoRoutine running(std::move(routine));
  while (running.Pump()) co_yield T();
  const std::any& value = running.ReturnValue();
  if (value.has_value() && value.type() != typeid(T))
    throw AssertException(
        engine::Format("Unexpected type returned from coroutine!  Expected '{0}' and found '{1}'",
                       engine::ReadableName(typeid(T)), engine::ReadableName(value.type())));
  co_yield value.has_value() ? std::any_cast<T>(value) : T();
}

/// Until the time can be trusted.
inline Steps WaitInitialize(ITimestamp& timestamp) {
  while (!timestamp.IsValid()) {
    timestamp.Refresh();
    co_yield CoRoutineUtil::WaitSeconds(0.5f);
  }
}

}  // namespace game::core
