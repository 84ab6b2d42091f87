// The one way for items into the player's inventory, and the one for features that take some out.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/AddInventoryOffer.hpp"
#include "game/items/ItemEffects.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/items/PlayerBackpacksManager.hpp"

namespace game::items {

class InventoryObserver {
 public:
  InventoryObserver(const Items& itemsDb, PlayerBackpacksManager& playerBackpacksManager,
                    ItemEffects& effects, ContainersProxy& containersProxy,
                    shop::ModernShopManager& modernShopManager, AddInventoryOffer& addInventoryOffer,
                    analytics::AnalyticsPoldra& analytics, core::StatisticsAdd& statisticsAdd,
                    core::StatisticsSet& statisticsSet, core::AddItemMessage& addMessage,
                    core::AddItemGroupSuccessfully& addItemGroupSuccessfully,
                    core::ItemsRefresh& itemsRefresh, core::AddItemGroup& addItemGroup,
                    core::RemoveItem& removeItem);

 private:
  /// What became of a request.
  struct Outcome {
    ItemsForAdd Placed, Left;
    size_t Counted = 0;  // the placed ones before the first that lacked room
  };

  void OnAddItemGroup(const AddItemData& data);
  void OnRemoveItem(const std::string& item, int amount, const std::string& placement);

  Outcome AddInInventory(const AddItemData& data);
  int AddItemInBackpack(StackContainer& backpack, const ItemForAdd& item, const std::string& placement);
  bool HasRoomForAll(const StackContainer& backpack, const std::vector<ItemForAdd>& items);
  void Report(const Outcome& outcome, const AddItemData& data);
  void Answer(const Outcome& outcome, const AddItemData& data);
  void FillAvailableForStatistics();

  const Items& _itemsDb;
  PlayerBackpacksManager& _playerBackpacksManager;
  ItemEffects& _effects;
  ContainersProxy& _containersProxy;
  shop::ModernShopManager& _modernShopManager;
  AddInventoryOffer& _addInventoryOffer;
  analytics::AnalyticsPoldra& _analytics;
  core::StatisticsAdd& _statisticsAdd;
  core::StatisticsSet& _statisticsSet;
  core::AddItemMessage& _addMessage;
  core::AddItemGroupSuccessfully& _addItemGroupSuccessfully;
  core::ItemsRefresh& _itemsRefresh;
};

}  // namespace game::items
