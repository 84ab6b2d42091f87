#include "game/windows/RootViews.hpp"

#include "engine/scene/Describe.hpp"

namespace game::windows {

COMPONENT(UIBackpackView)
COMPONENT(UIBankView)
COMPONENT(UICraftingView)
COMPONENT(UICraftUpgradableView)
COMPONENT(UIStationView)

void RootView::AttachTop(hud::IStatusBar& healthManager) {
  healthManager.Attach(_top);
  _topImage->SetEnabled(true);
}

void RootView::DettachTop(hud::IStatusBar& healthManager) {
  healthManager.Detach();
  _topImage->SetEnabled(false);
}

}  // namespace game::windows
