#include "game/hud/HudPanelManager.hpp"

#include "engine/scene/Describe.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"

namespace game::hud {

COMPONENT(HudPanelView)

engine::Routine HudPanelView::TellInitialized() {
  co_await engine::NextFrame{};
  co_await engine::EndOfFrame{};
  if (_onInitialized) _onInitialized();
}

void HudPanelManager::Listen() {
  _statisticsHappened.Fire("window.main.open", 1);
  if (_builder.IsItemAlreadyBuild("Campfire")) _statisticsHappened.Fire("window.main.campfire.open", 1);
  _view->Listen([this] { _onInterfaceInitialized.Fire(); });
  PanelWindowManager::Listen();
  _view->Attach(_health);  // takes the status bar back from the big windows, which borrow it
}

}  // namespace game::hud
