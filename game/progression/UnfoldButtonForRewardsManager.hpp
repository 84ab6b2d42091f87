// The button of the play screen that unfolds into all rewards that wait.
#pragma once

#include <cstdint>
#include <functional>

#include "engine/base/Log.hpp"

namespace game::progression {

enum class TypeRewardsButton { Dummy, Newbie, Time, Chest };
NAMES(TypeRewardsButton, Dummy, Newbie, Time, Chest)

class UnfoldButtonForRewardsManager {
 public:
  void ListenButton(TypeRewardsButton, std::function<void()>) { Missing(); }
  void EnableButton(TypeRewardsButton, bool) { Missing(); }
  void SetMain(TypeRewardsButton) { Missing(); }
  void SetTime(TypeRewardsButton, std::int64_t) { Missing(); }  // seconds left

 private:
  static void Missing() { engine::NotBuilt("the button of rewards"); }
};

}  // namespace game::progression
