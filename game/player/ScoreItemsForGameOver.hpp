// What a death costs. Some items are never lost. How many of the other items are lost depends on how the
// player comes back.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/stations/StationManager.hpp"

namespace game::player {

class ScoreItemsForGameOver {
 public:
  /// How many things were at stake, for the choice between the ways back.
  struct ItemsForGameOver {
    int InInventory = 0, InChest = 0, InInventory5Cells = 0;
    FIELDS(ItemsForGameOver, InInventory, InChest, InInventory5Cells)
  };
  static constexpr const char* SAVE_KEY = "saved.items.quantity.for.game.over";

  /// Counts what is at stake and stores it.
  void ScoreQuantity();
  int GetItemsIn5Cells();  // how many lie in the first five filled cells of the backpack

  items::ItemsForAdd PutInDropItemsInventory();  // what goes into the player's bundle
  void ClearThingsInventory();                   // a player who loses a hook gets one back
  void ClearAllThingsInventory();                // also items that a death never takes
  void ClearAfter5CellsInventory();
  void ClearAllThingsChest();
  /// Everything that the player carries and wears, as one storage.
  std::shared_ptr<items::StackContainer> GetContainer();

 private:
  items::Storage& Backpack();
  std::vector<std::shared_ptr<items::IStorage>> Chests() const;  // on the dove

  items::PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  items::AddInventory& _addInventory = engine::Bound();
  items::ContainersFactory& _containersFactory = engine::Bound();
  stations::StationManager& _stationManager = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
};

}  // namespace game::player
