#include "game/items/InventoryObserver.hpp"

#include <algorithm>

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/items/Gathered.hpp"

namespace game::items {
namespace {

void AddTo(std::vector<ItemForAdd>& items, const ItemForAdd& added, int quantity) {
  const auto known = std::ranges::find_if(items, [&](const ItemForAdd& item) {
    return item.Uid == added.Uid && item.IsCounted == added.IsCounted;
  });
  if (known == items.end())
    items.push_back({.Uid = added.Uid, .Quantity = quantity, .IsCounted = added.IsCounted});
  else
    known->Quantity += quantity;
}

}  // namespace

InventoryObserver::InventoryObserver() {
  engine::Bound<core::AddItemGroup>().Listen(this, &InventoryObserver::OnAddItemGroup);
  engine::Bound<core::RemoveItem>().Listen(this, &InventoryObserver::OnRemoveItem);
}

void InventoryObserver::OnAddItemGroup(const AddItemData& data) {
  const Outcome outcome = AddInInventory(data);
  if (data.OnPlaced && !outcome.Placed.Items.empty()) data.OnPlaced(outcome.Placed);
  Report(outcome, data);
  Answer(outcome, data);
  FillAvailableForStatistics();
  _itemsRefresh.Fire();
}

void InventoryObserver::OnRemoveItem(const std::string& item, int amount, const std::string& placement) {
  _containersProxy.RemoveItem(core::ThingType{item}, amount, *_playerBackpacksManager.GetLargeBackpack(),
                              placement);
  FillAvailableForStatistics();
  _itemsRefresh.Fire();
}

auto InventoryObserver::AddInInventory(const AddItemData& data) -> Outcome {
  std::vector<ItemForAdd> items = data.Items.Items;
  std::erase_if(items, [this](const ItemForAdd& item) {
    return item.Uid.empty() || item.Quantity < 1 || !_itemsDb.Get(core::ThingType{item.Uid});
  });
  const auto backpack = _playerBackpacksManager.GetLargeBackpack();
  const bool keepsSource = data.OnSpaceEnough && !data.OnPlaced && !data.IfNotEnoughPlaceThenSendToMail;
  if (keepsSource && !HasRoomForAll(*backpack, items)) return {.Left = std::move(items)};

  Outcome outcome;
  for (ItemForAdd& item : items) {
    const int left = item.Quantity - AddItemInBackpack(*backpack, item, data.Placement);
    item.Quantity -= left;
    if (item.Quantity > 0) outcome.Placed.Items.push_back(item);
    if (left > 0) AddTo(outcome.Left.Items, item, left);
  }
  return outcome;
}

/// Returns how many of the item went in.
int InventoryObserver::AddItemInBackpack(StackContainer& backpack, const ItemForAdd& item,
                                         const std::string& placement) {
  if (const auto effect = _instantEffects.Of(item.Uid)) {
    effect(item.Quantity, placement);
    return item.Quantity;
  }
  const core::ThingType thing{item.Uid};
  const int fitting = backpack.GetFitAmount(thing, item.Quantity);
  backpack.Put(thing, fitting, item.Durability);
  return fitting;
}

bool InventoryObserver::HasRoomForAll(const StackContainer& backpack, const std::vector<ItemForAdd>& items) {
  std::map<std::string, int> counts;
  for (const ItemForAdd& item : items)
    if (!_instantEffects.Of(item.Uid)) counts[item.Uid] += item.Quantity;
  return backpack.IsEnoughSpace(counts);
}

void InventoryObserver::Report(const Outcome& outcome, const AddItemData& data) {
  const std::vector<ItemForAdd>& placed = outcome.Placed.Items;
  for (const auto& [uid, quantity, durability, icon, isCounted] : placed) {
    if (!isCounted) CountGathered(_statisticsAdd, uid, quantity);
    if (!data.NoMessageOnScreen) _addMessage.Fire(core::ThingType{uid}, quantity);
    _analytics.GetItem(data.Placement, uid, quantity);
  }
  if (!placed.empty()) _addItemGroupSuccessfully.Fire({.Items = outcome.Placed, .Placement = data.Placement});
}

void InventoryObserver::Answer(const Outcome& outcome, const AddItemData& data) {
  if (outcome.Left.Items.empty()) {
    if (data.OnSpaceEnough) data.OnSpaceEnough(true);
  } else if (data.IfNotEnoughPlaceThenSendToMail) {
    std::vector<std::string> things;
    bool isNew = false;
    for (const ItemForAdd& left : outcome.Left.Items) {
      isNew |= _messages.PutLeft({left.Uid, left.Quantity, left.IsCounted});
      if (!std::ranges::count(things, left.Uid)) things.push_back(left.Uid);
    }
    // Lets the caller empty the source before the popup opens, so that no save has the items twice.
    if (data.OnSpaceEnough) data.OnSpaceEnough(false);
    if (isNew && !data.IsLeftTold) _mail.ShowSendMailWindow("lootbox_02", things, true);
  } else {
    const ui::Action noSpace = [answer = data.NoSpace, placed = outcome.Placed] {
      if (answer) answer(placed);
    };
    _addInventoryOffer.CheckShowOffer(data.Placement, noSpace, data.IsLeftTold);
  }
}

/// Tells quests how many of each thing there are. Where several cells hold a thing, only the last one counts.
void InventoryObserver::FillAvailableForStatistics() {
  for (const CellRef& cell : _playerBackpacksManager.GetLargeBackpack()->Storage->Cells())
    if (cell->Thing()) _statisticsSet.Fire("resource.available." + cell->Thing()->GetUid(), cell->Quantity());
}

}  // namespace game::items
