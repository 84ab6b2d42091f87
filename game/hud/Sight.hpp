// The dot in the middle of the play screen. A ring around it tells that hand or hook can reach what is there,
// and a picture below it what the hand would do.
#pragma once

#include "engine/interface/Controls.hpp"
#include "game/core/Caster.hpp"

namespace game::player {
class ActivityController;
}

namespace game::hud {

class HudBeltManager;

class Sight : public engine::Component {
 public:
  void Inject(player::ActivityController& activities, HudBeltManager& belt) {
    _activities = &activities;
    _belt = &belt;
  }

 private:
  void OnFrame() override;
  bool IsInReachOfHook() const;

  player::ActivityController* _activities = nullptr;
  HudBeltManager* _belt = nullptr;
  core::Caster _caster;
  engine::Ref<engine::Object> _ring, _action;
  engine::Ref<engine::Image> _icon;
  FIELDS(Sight, _ring, _action, _icon)
};

}  // namespace game::hud
