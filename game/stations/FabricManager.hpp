#pragma once

#include "game/stations/OpenStation.hpp"

namespace game::stations {

class UIFabricPanel : public UIOpenStationPanel {
  FIELDS_AFTER(UIOpenStationPanel, UIFabricPanel)
};

/// A station that needs nothing but time. A film doubles the products that lie in it, as far as their cells
/// have room.
class FabricManager : public OpenStationManager {
 public:
  std::string Uid() const override { return "Fabric"; }
  void Listen() override;

 private:
  UIOpenStationPanel& View() const override { return *_view; }
  void Refresh() override;
  void Double();

  engine::Ref<UIFabricPanel> _view = engine::Bound();
};

}  // namespace game::stations
