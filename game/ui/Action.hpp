// Callbacks of controls and windows. There may be none.
#pragma once

#include <functional>

namespace game::ui {

using Action = std::function<void()>;

/// Calls it if there is one. It may be replaced meanwhile.
template <class... Taken, class... Given>
void Do(std::function<void(Taken...)> action, Given&&... given) {
  if (action) action(std::forward<Given>(given)...);
}

}  // namespace game::ui
