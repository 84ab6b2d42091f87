// Strikes with what is held.
#pragma once

#include "engine/base/Log.hpp"
#include "game/player/Activity.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/AudioActivity.hpp"

namespace game::player {

class Weapon : public AudioActivity, public IActivity {
 public:
  items::ThingUse Type() const override { return items::ThingUse::Weapon; }
  void Act(const items::Item* item) override {
    if (item) Hit(*item);
  }
  bool IsUse() override { return _isUse; }
  void Disable() override { _isDisable = true; }

 protected:
  void Hit(const items::Item&) { engine::NotBuilt("blows with what is held"); }

  ArmsDrawer& _arms = engine::Bound();
  std::string _useItem;     // what was used last
  bool _isUse = false;      // from the press until the next one counts
  bool _isDisable = false;  // put away: a blow under way hits nothing
};

}  // namespace game::player
