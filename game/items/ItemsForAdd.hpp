// Requests to give the player items. Features fire them by `core::AddItemGroup`:
//   _addItemGroup.Fire({.Items = {{"Log", 2}}, .Placement = "fishing"});
#pragma once

#include <functional>

#include "game/core/RecordNames.hpp"
#include "game/items/Storage.hpp"

namespace game::ui {
class LocalizationManager;
}

namespace game::items {

struct ItemForAdd {
  core::ItemName Uid;  // may take effect at once, such as "Dublon"
  int Quantity = 0;
  int Durability = 0;      // 0 stands for new
  std::string Icon = "";   // for windows that list what is given
  bool IsCounted = false;  // counted as gathered before, so not again
  FIELDS(ItemForAdd, Uid, Quantity, Durability, Icon)
};

struct ItemsForAdd {
  std::vector<ItemForAdd> Items;
  FIELDS(ItemsForAdd, Items)

  ItemsForAdd() = default;
  ItemsForAdd(std::initializer_list<ItemForAdd> items) : Items(items) {}
  ItemsForAdd(std::vector<ItemForAdd> items) : Items(std::move(items)) {}
  explicit ItemsForAdd(const Cell& cell) { Put(cell); }
  /// What the cells hold. `withoutSpecial` leaves out what isn't lost with an inventory, and the hook.
  explicit ItemsForAdd(const std::vector<CellRef>& cells, bool withoutSpecial = false);

  void Put(const Cell& cell);
};

/// Marks items as counted, for code that gives the player back what they had before.
ItemsForAdd AlreadyCounted(ItemsForAdd items);

/// "Rope (11), Cloth", in the player's language. An amount of 1 is left out.
std::string ListOf(const std::vector<ItemForAdd>& things, ui::LocalizationManager& localization);

struct AddItemData {
  ItemsForAdd Items;
  /// Runs at once with the items that found room, so that the caller takes exactly those from their source.
  /// Without `OnPlaced`, a request with `OnSpaceEnough` is placed whole or not at all, unless the rest may go
  /// by mail. So no item exists twice.
  std::function<void(const ItemsForAdd&)> OnPlaced;
  std::function<void(bool)> OnSpaceEnough;          // true: all went in; false: the rest went to the mailbox
  std::function<void(const ItemsForAdd&)> NoSpace;  // gets what went in while the rest stays behind
  std::string Placement = "Unknow";                 // where the items come from, for the analytics
  bool IfNotEnoughPlaceThenSendToMail = false;
  bool NoMessageOnScreen = false;
  bool IsLeftTold = false;  // the caller tells that there is no room, so nothing else does
};

}  // namespace game::items
