// The dot in the middle of the play screen. A ring around it tells that hand or hook can reach what is there,
// which glows, and a picture below it what the hand would do.
#pragma once

#include "engine/interface/Controls.hpp"
#include "game/core/Caster.hpp"
#include "game/hud/Wink.hpp"

namespace game::player {
class ActivityController;
}

namespace game::hud {

class HudBeltManager;

class Sight : public engine::Component {
 public:
  void Inject(player::ActivityController& activities, HudBeltManager& belt, WinkFabric& winks) {
    _activities = &activities;
    _belt = &belt;
    _winks = &winks;
  }

 private:
  void OnFrame() override;
  void OnDisabled() override { Glow(nullptr); }
  /// What can be taken or hooked there, or none.
  engine::Object* Found() const;
  void Glow(engine::Object* found);

  player::ActivityController* _activities = nullptr;
  HudBeltManager* _belt = nullptr;
  WinkFabric* _winks = nullptr;
  core::Caster _caster;
  engine::Ref<engine::Object> _found;
  std::unique_ptr<Winker> _glow;
  engine::Ref<engine::Object> _ring, _action;
  engine::Ref<engine::Image> _icon;
  FIELDS(Sight, _ring, _action, _icon)
};

}  // namespace game::hud
