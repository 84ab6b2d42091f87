// Tells the analytics what the player has got out of boxes and stations since the inventory was opened.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/items/ItemsAnalyticManager.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/stations/StationManager.hpp"

namespace game::analytics {

class CheckInventoryForGetItemsAnalytic {
 public:
  CheckInventoryForGetItemsAnalytic(AnalyticsPoldra& analytics, items::ItemsAnalyticManager& itemsAnalytic,
                                    stations::StationManager& stationManager,
                                    items::ContainersFactory& containersFactory,
                                    items::PlayerBackpacksManager& playerBackpacksManager);

  void OpenInventory() { _cellWhenOpenInventory = GetAllPlayerCells(); }
  /// Each opening is compared once.
  void CloseInventory(const std::string& placement);

 private:
  /// Copies of all that the player carries, wears and keeps in chests.
  std::vector<items::CellRef> GetAllPlayerCells();

  AnalyticsPoldra& _analytics;
  items::ItemsAnalyticManager& _itemsAnalytic;
  stations::StationManager& _stationManager;
  items::ContainersFactory& _containersFactory;
  items::PlayerBackpacksManager& _playerBackpacksManager;
  std::vector<items::CellRef> _cellWhenOpenInventory;
};

}  // namespace game::analytics
