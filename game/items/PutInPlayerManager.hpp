// Puts the selected item where the player wears or holds it.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::items {

class PutInPlayerManager {
 public:
  PutInPlayerManager();

  void PutInPlayer();
  /// As `PutInPlayer`, when the caller has registered belt and equipment for selection.
  bool DistributionItemsInRightPlaces();

 private:
  bool DistributionItem(const Item& item);
  bool TryPutTools();
  bool TryPutBackpack(const Item& item);
  bool TransferBetweenBackpacks(const std::string& item);
  bool Refuse(const char* why) const;
  bool Drop(int index, const IStorage& storage);
  bool IsLoot(const SelectionManager::ContainerRef& from) const;  // not the player's own storage
  void TakeBack(Cell& cell);

  ContainersFactory& _containers = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  SelectionManager& _selectionManager = engine::Bound();
  PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  core::PlayerBackpackActivate& _playerBackpackActivate = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const std::shared_ptr<IStorage> _belt, _equipment;
};

}  // namespace game::items
