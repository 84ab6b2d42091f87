// Tells the analytics what the player has got out of boxes and stations since the inventory was opened.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/Storage.hpp"

namespace game::items {
class ContainersFactory;
class ItemsAnalyticManager;
class PlayerBackpacksManager;
}  // namespace game::items
namespace game::stations {
class StationManager;
}

namespace game::analytics {

class AnalyticsPoldra;

class CheckInventoryForGetItemsAnalytic {
 public:
  void OpenInventory() { _cellWhenOpenInventory = GetAllPlayerCells(); }
  /// Reports what was gained since `OpenInventory`. A second call reports nothing.
  void CloseInventory(const std::string& placement);
  /// Copies of all that the player carries, wears and keeps in chests.
  std::vector<items::CellRef> GetAllPlayerCells();

 private:
  AnalyticsPoldra& _analytics = engine::Bound();
  items::ItemsAnalyticManager& _itemsAnalytic = engine::Bound();
  stations::StationManager& _stationManager = engine::Bound();
  items::ContainersFactory& _containersFactory = engine::Bound();
  items::PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  std::vector<items::CellRef> _cellWhenOpenInventory;
};

}  // namespace game::analytics
