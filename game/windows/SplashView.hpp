#pragma once

#include "engine/scene/Animator.hpp"
#include "engine/scene/Object.hpp"

namespace game::windows {

/// Announces something that the player got.
class SplashView : public engine::Component {
 public:
  bool IsAnimate() const {
    const auto* const animator = Owner().Find<engine::Animator>();
    return animator && animator->ClipName() == "SplashReward";
  }
  FIELDS(SplashView)
};

}  // namespace game::windows
