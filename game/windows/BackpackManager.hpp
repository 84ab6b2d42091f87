// The player's things, and beside them whatever they were opened with: a chest, a campfire, the clothes.
#pragma once

#include "game/analytics/CheckInventoryForGetItemsAnalytic.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/progression/SkillsWindowManager.hpp"
#include "game/stations/StationClose.hpp"
#include "game/store/InterstitialController.hpp"
#include "game/items/DragItem.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/windows/RootViews.hpp"

namespace game::windows {

/// Opened with the uid of the panel beside the inventory.
class BackpackManager : public ui::AbstractWindowManager,
                        public ui::IRootWindow,
                        public ui::IOpen<std::string> {
 public:
  BackpackManager(UIBackpackView& view, items::UIDragItem& dragItem, engine::All<IBackpack> panels,
                  IInventory& inventory, hud::IStatusBar& healthManager, core::OnBackFull& onBackFull,
                  core::BackpackClose& backpackClose, core::ScreenStateChange& screenStateChange,
                  stations::StationClose& stationClose, core::StatisticsInc& statisticsInc,
                  progression::SkillsWindowManager& skills,
                  analytics::CheckInventoryForGetItemsAnalytic* itemsAnalytic,
                  store::InterstitialController& interstitials);

  void Open(std::string panel) override;
  void Listen() override;
  void Unlisten() override;

 private:
  void OnClose();

  engine::Ref<UIBackpackView> _backpack;
  engine::All<IBackpack> _panels;
  IInventory& _inventory;
  hud::IStatusBar& _healthManager;
  core::OnBackFull& _onBackFull;
  core::BackpackClose& _backpackClose;
  core::ScreenStateChange& _screenStateChange;
  stations::StationClose& _stationClose;
  core::StatisticsInc& _statisticsInc;
  progression::SkillsWindowManager& _skills;
  analytics::CheckInventoryForGetItemsAnalytic* _itemsAnalytic;
  store::InterstitialController& _interstitials;
  IBackpack* _active = nullptr;  // beside the inventory
  std::string _panel;            // its uid
  bool _isListen = false;
};

}  // namespace game::windows
