// Puts the selected item where the player wears or holds it.
#pragma once

#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/SelectionManager.hpp"

namespace game::items {

class PutInPlayerManager {
 public:
  PutInPlayerManager(SelectionManager& selectionManager, PlayerBackpacksManager& playerBackpacksManager,
                     ContainersFactory& containersFactory,
                     core::PlayerBackpackActivate& playerBackpackActivate, core::PutInPlayer& putInPlayer);

  void PutInPlayer();
  /// The same while belt and equipment are registered for selection.
  bool DistributionItemsInRightPlaces();

 private:
  bool DistributionItem(const Item& item);
  bool TryPutTools();
  bool TryPutBackpack(const Item& item);
  bool TransferBetweenBackpacks(const std::string& item);
  bool Drop(int index, const IStorage& storage);

  SelectionManager& _selectionManager;
  PlayerBackpacksManager& _playerBackpacksManager;
  core::PlayerBackpackActivate& _playerBackpackActivate;
  const std::shared_ptr<IStorage> _belt, _equipment;
};

}  // namespace game::items
