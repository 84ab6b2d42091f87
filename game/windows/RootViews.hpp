// The big windows that others open over: one panel or two side by side, and the player's vitals above them.
#pragma once

#include "game/hud/HudPanelManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Panels.hpp"

namespace game::windows {

class RootView : public ui::AbstractWindowPrefab {
 public:
  void Listen(const ui::Action& onClose) { ListenToClose(onClose); }

  void AttachMain(ui::IPanel& panel) { panel.Attach(_main); }
  void AttachSecondary(ui::IPanel& panel) { panel.Attach(_secondary); }
  /// Shows the player's vitals at the top. The play screen takes them back when it is shown.
  void AttachTop(hud::IStatusBar& healthManager);
  void DettachTop(hud::IStatusBar& healthManager);
  void DetachPanel(ui::IPanel& panel) { panel.Detach(); }

 private:
  engine::Ref<engine::Object> _main, _secondary, _top;
  engine::Ref<engine::Image> _topImage;
  FIELDS(RootView, _main, _secondary, _top, _topImage)
};

class UIBackpackView : public RootView {};
class UIBankView : public RootView {};
class UICraftingView : public RootView {};
class UICraftUpgradableView : public RootView {};
class UIStationView : public RootView {};

}  // namespace game::windows
