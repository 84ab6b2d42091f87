#include "game/hud/Crosshair.hpp"

#include "engine/scene/Describe.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Caster.hpp"
#include "game/hud/HudBeltManager.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/DamageManager.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/player/Pickup.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {

COMPONENT(Crosshair)

void Crosshair::Inject(player::ActivityController& activities, HudBeltManager& belt, WinkFabric& winks,
                       const player::DamageManager& damage, const player::ArmsDrawer& arms,
                       const SceneMarkerSystem& marks) {
  _activities = &activities;
  _belt = &belt;
  _winks = &winks;
  _damage = &damage;
  _arms = arms;
  _marks = &marks;
}

void Crosshair::OnFrame() {
  constexpr float kOnMark = 0.06f, kNearMark = 0.3f;  // parts of the screen's height
  _dot->Color = _damage->IsInReach(_arms->CurrentUse()) ? _fierce : _calm;
  const bool isByHand = _activities->IsBlinkingIcon() && !construction::ReplaceSignals::IsReplace;
  engine::Object* const found = Found(*_belt);
  Glow(found);
  _ring->SetActive((isByHand || found) && _marks->NearestToCrosshair() > kOnMark);
  _action->SetActive(isByHand && _marks->NearestToCrosshair() > kNearMark);
  if (isByHand) _icon->SetSprite(ui::UISupport::GetSprite(_activities->GetActiveIcons().front()));
}

engine::Object* Crosshair::Found(const HudBeltManager& belt) {
  static const engine::LayerMask kItems{"Item"};
  if (construction::ReplaceSignals::IsReplace) return nullptr;
  const float reach = belt.GetHookIndex() >= 0 ? player::HookDrawer::kReach : player::Pickup::kReach;
  auto* const item = core::Caster().SphereCast<player::PickableComponent>(reach, kItems);
  return item ? &item->Owner() : nullptr;
}

void Crosshair::Glow(engine::Object* found) {
  if (_found == found) return;
  _found = found;
  _glow = found ? _winks->Create(*found, player::HookDrawer::kReach) : nullptr;
  if (_glow) _glow->SetOn(true);
}

}  // namespace game::hud
