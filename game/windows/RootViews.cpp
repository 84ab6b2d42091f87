#include "game/windows/RootViews.hpp"

#include "engine/scene/Describe.hpp"

namespace game::windows {

COMPONENT(UIBackpackView)
COMPONENT(UIBankView)
COMPONENT(UICraftingView)
COMPONENT(UICraftUpgradableView)

void RootView::AttachTop(hud::IStatusBar& healthManager) {
  healthManager.Attach(_top);
  _topImage->SetEnabled(true);
}

}  // namespace game::windows
