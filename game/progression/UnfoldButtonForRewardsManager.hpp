// The button of the play screen that unfolds into all rewards that wait.
#pragma once

#include <cstdint>
#include <functional>

#include "engine/base/Names.hpp"

namespace game::progression {

enum class TypeRewardsButton { Dummy, Newbie, Time, Chest };
NAMES(TypeRewardsButton, Dummy, Newbie, Time, Chest)

class UnfoldButtonForRewardsManager {
 public:
  void ListenButton(TypeRewardsButton, std::function<void()>) {}
  void EnableButton(TypeRewardsButton, bool) {}
  void SetMain(TypeRewardsButton) {}
  void SetTime(TypeRewardsButton, std::int64_t) {}  // seconds left
};

}  // namespace game::progression
