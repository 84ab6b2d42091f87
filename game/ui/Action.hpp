// Callbacks of controls and windows. An action may be empty.
#pragma once

#include <functional>

namespace game::ui {

using Action = std::function<void()>;

/// Calls `action` unless it is empty. The callback may replace the original meanwhile, since `action` is a
/// copy.
template <class... Taken, class... Given>
void Do(std::function<void(Taken...)> action, Given&&... given) {
  if (action) action(std::forward<Given>(given)...);
}

}  // namespace game::ui
