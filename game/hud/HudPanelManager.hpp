// The play screen: one window made of panels, which several features add.
#pragma once

#include "engine/container/Container.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::construction {
class NewBuildProxyHelper;
}

namespace game::hud {

/// A panel of the play screen. Panels are attached in the order of `kExecutionOrder`, later ones in front
/// unless their `Attach` says otherwise.
struct IHud : ui::IPanel {};
/// Level and vitals, which the big windows borrow from the play screen.
struct IStatusBar : IHud {};

/// A window made of panels, which listen while the window does.
template <class View, class Panel>
class PanelWindowManager : public ui::AbstractWindowManager<View> {
 public:
  void Listen() override {
    for (Panel* panel : _panels) panel->Listen();
  }
  void Unlisten() override {
    for (Panel* panel : _panels) panel->Unlisten();
    ui::WindowLogic::Unlisten();
  }

 protected:
  PanelWindowManager() {
    for (Panel* panel : _panels) this->_view->Attach(*panel);
  }

 private:
  engine::All<Panel> _panels = engine::Bound();
};

class HudPanelView : public ui::AbstractPanelWindowPrefab, public ui::IPlayScreen {
 public:
  /// `onInitialized` runs once, when the play screen has been laid out for the first time.
  void Listen(ui::Action onInitialized) { _onInitialized = std::move(onInitialized); }
  void Attach(ui::IPanel& panel) override { panel.Attach(&Owner()); }
  void Detach(ui::IPanel& panel) override { panel.Detach(); }

 private:
  void OnStarted() override { Run(TellInitialized()); }
  engine::Routine TellInitialized();

  ui::Action _onInitialized;
};

class HudPanelManager : public PanelWindowManager<HudPanelView, IHud> {
 public:
  void Listen() override;

 private:
  IStatusBar& _health = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  construction::NewBuildProxyHelper& _builder = engine::Bound();
  core::OnInterfaceInitialized& _onInterfaceInitialized = engine::Bound();
};

}  // namespace game::hud
