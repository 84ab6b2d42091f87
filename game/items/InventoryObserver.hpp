// Puts items into the player's inventory when a feature fires `core::AddItemGroup`, and takes some out at
// `core::RemoveItem`.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/AddInventoryOffer.hpp"
#include "game/items/InstantEffects.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/items/PlayerBackpacksManager.hpp"

namespace game::items {

class InventoryObserver {
 public:
  InventoryObserver();

 private:
  /// What became of a request.
  struct Outcome {
    ItemsForAdd Placed, Left;
  };

  void OnAddItemGroup(const AddItemData& data);
  void OnRemoveItem(const std::string& item, int amount, const std::string& placement);

  Outcome AddInInventory(const AddItemData& data);
  int AddItemInBackpack(StackContainer& backpack, const ItemForAdd& item, const std::string& placement);
  bool HasRoomForAll(const StackContainer& backpack, const std::vector<ItemForAdd>& items);
  void Report(const Outcome& outcome, const AddItemData& data);
  void Answer(const Outcome& outcome, const AddItemData& data);
  void FillAvailableForStatistics();

  const Items& _itemsDb = engine::Bound();
  PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  InstantEffects& _instantEffects = engine::Bound();
  ContainersProxy& _containersProxy = engine::Bound();
  shop::ModernShopMail& _mail = engine::Bound();
  shop::MailManager& _messages = engine::Bound();
  AddInventoryOffer& _addInventoryOffer = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::StatisticsSet& _statisticsSet = engine::Bound();
  core::AddItemMessage& _addMessage = engine::Bound();
  core::AddItemGroupSuccessfully& _addItemGroupSuccessfully = engine::Bound();
  core::ItemsRefresh& _itemsRefresh = engine::Bound();
};

}  // namespace game::items
