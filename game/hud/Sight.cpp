#include "game/hud/Sight.hpp"

#include "engine/scene/Describe.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/hud/HudBeltManager.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {

COMPONENT(Sight)

void Sight::OnFrame() {
  const bool isByHand = _activities->IsBlinkingIcon() && !construction::ReplaceSignals::IsReplace;
  _ring->SetActive(isByHand || IsInReachOfHook());
  _action->SetActive(isByHand);
  if (isByHand) _icon->SetSprite(ui::UISupport::GetSprite(_activities->GetActiveIcons().front()));
}

bool Sight::IsInReachOfHook() const {
  static const engine::LayerMask kItems{"Item"};
  return !construction::ReplaceSignals::IsReplace && _belt->GetHookIndex() >= 0 &&
         _caster.SphereCast<player::PickableComponent>(player::HookDrawer::kReach, kItems);
}

}  // namespace game::hud
