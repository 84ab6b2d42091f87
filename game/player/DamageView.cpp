#include "game/player/DamageView.hpp"

#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::player {

COMPONENT(DamageView)

void DamageView::CreateMarkerForPickUp() {
  _scene->Get<hud::SceneMarkerSystem>().SetOnListen(Owner(), [view = engine::Ref(*this)] {
    if (view) view->PickUp();
  });
}

void DamageView::PickUp() {
  auto* const loot = Owner().Find<world::DropContainerComponent>();
  if (!loot) return engine::LogError("[DamageView] can't find DropContainerComponent in " + Owner().Name());
  _scene->Get<core::OnPickupDropContainer>().Fire(*loot);
  _scene->Get<hud::SceneMarkerSystem>().ChangeForDrop(Owner());
}

}  // namespace game::player
