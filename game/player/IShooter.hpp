// A weapon in the hand that shoots.
#pragma once

#include <string>

#include "engine/scene/Component.hpp"

namespace game::player {

struct IShooter {
  virtual ~IShooter() = default;
  virtual void PreShoot(const std::string& ammo, float range) = 0;  // at the press
  virtual void Shoot(const std::string& ammo, float range) = 0;     // when the animation gets to the shot
  virtual void CancelShot() {}
};

}  // namespace game::player
