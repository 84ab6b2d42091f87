// The dot in the middle of the play screen. A ring around it tells that hand or hook can reach the thing
// there, which glows. An icon below it tells what the hand would do, unless a mark already does. The dot
// turns red when a blow or shot would hit somebody.
#pragma once

#include "engine/interface/Controls.hpp"
#include "game/hud/Wink.hpp"

namespace game::player {
class ActivityController;
class ArmsDrawer;
class DamageManager;
}  // namespace game::player

namespace game::hud {

class HudBeltManager;
class SceneMarkerSystem;

class Crosshair : public engine::Component {
 public:
  void Inject(player::ActivityController& activities, HudBeltManager& belt, WinkFabric& winks,
              const player::DamageManager& damage, const player::ArmsDrawer& arms,
              const SceneMarkerSystem& marks);

  /// What can be taken or hooked in the middle of the screen, or none.
  static engine::Object* Found(const HudBeltManager& belt);

 private:
  void OnFrame() override;
  void OnDisabled() override { Glow(nullptr); }
  void Glow(engine::Object* found);

  player::ActivityController* _activities = nullptr;
  HudBeltManager* _belt = nullptr;
  WinkFabric* _winks = nullptr;
  const player::DamageManager* _damage = nullptr;
  engine::Ref<const player::ArmsDrawer> _arms;
  const SceneMarkerSystem* _marks = nullptr;
  engine::Ref<engine::Object> _found;
  std::unique_ptr<Winker> _glow;
  engine::Ref<engine::Object> _ring, _action;
  engine::Ref<engine::Image> _icon, _dot;
  engine::Color _calm, _fierce;  // of the dot
  FIELDS(Crosshair, _ring, _action, _icon, _dot, _calm, _fierce)
};

}  // namespace game::hud
