// The window with the player's things, and beside them the panel of a chest, a bonfire, the clothes or the
// like.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/CheckInventoryForGetItemsAnalytic.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/DragItem.hpp"
#include "game/progression/SkillsUpSaver.hpp"
#include "game/stations/StationClose.hpp"
#include "game/store/InterstitialController.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/windows/RootViews.hpp"

namespace game::windows {

/// Opened with the uid of the panel beside the inventory.
class BackpackManager : public ui::AbstractWindowManager<UIBackpackView>,
                        public ui::IRootWindow,
                        public ui::IOpen<std::string> {
 public:
  BackpackManager();

  void Open(std::string panel) override;
  void Listen() override;
  void Unlisten() override;
  const std::string& Panel() const { return _panel; }

 private:
  void OnClose();
  void Leave();

  engine::All<ui::IBackpack> _panels = engine::Bound();
  ui::IInventory& _inventory = engine::Bound();
  hud::IStatusBar& _healthManager = engine::Bound();
  core::BackpackClose& _backpackClose = engine::Bound();
  stations::StationClose& _stationClose = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  const progression::SkillsUpSaver* _skills = engine::Bound();
  analytics::CheckInventoryForGetItemsAnalytic* _itemsAnalytic = engine::Bound();
  store::InterstitialController* _interstitials = engine::Bound();
  const ui::WindowsController& _windows = engine::Bound();
  engine::Ref<items::UIDragItem> _dragItem = engine::Bound();  // shows what is dragged in this window
  ui::IBackpack* _active = nullptr;                            // the panel beside the inventory
  std::string _panel = "InventoryInfoNEW";                     // the uid of that panel
  bool _isListen = false;
  bool _isOpen = false;  // also while another window covers this one
};

}  // namespace game::windows
