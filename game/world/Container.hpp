// The things in a box, and how the box opens.
#pragma once

#include <map>

#include "game/items/ItemsForAdd.hpp"
#include "game/world/DropContainers.hpp"

namespace game::world {

struct Container {
  using StorageRef = std::shared_ptr<items::IStorage>;

  /// A second compartment, which an item or some films open.
  struct DoubleBottom {
    StorageRef ItemsDoubleBottom;
    std::string ItemToOpen;
    int ItemToOpenCount = 0;  // 0: the box has no second compartment
    bool IsDoubleBottomOpen = false;
    int DoubleBottomVideoShown = 0;  // films watched so far to open the compartment
  };

  Container() = default;
  /// A box of this row, filled with `entries`. The second compartment gets `below`.
  Container(std::string uid, const DropContainerModel& row, const DropContainerModel::Entries& entries,
            const DropContainerModel::Entries& below);
  /// A bundle of `items`, with no second compartment.
  Container(std::string uid, const std::vector<items::ItemForAdd>& items);

  std::string Uid, Name, Icon;
  TypeDropContainers TypeDropContainer = TypeDropContainers::Standart;
  bool IsDoubled = true;  // the loot can still be doubled
  bool IsOpenAnimation = false;
  bool StoodEmpty = false;  // a box "useful" that was empty when the player came
  int ProbalityMainPrize = 0;
  std::string IslandUnique;            // the box's place on an island: "Island.3.2"
  std::vector<items::ItemForAdd> Own;  // what the player keeps in the box
  StorageRef ItemsToDrop;
  std::optional<DoubleBottom> AddDrop;

  /// Replaces the loot by these entries. What the player keeps in the box stays.
  void SetNewItems(const DropContainerModel::Entries& entries);
  /// Adds one such item, unless the box is full.
  void AddItem(const std::string& item, int durability);
  // Replace the contents by `items`.
  void FillStorage(const std::vector<items::ItemForAdd>& items) { Fill(*ItemsToDrop, items); }
  void FillStorageDoubleBottom(const std::vector<items::ItemForAdd>& items) {
    if (AddDrop) Fill(*AddDrop->ItemsDoubleBottom, items);
  }
  items::ItemsForAdd GetItemsFromStorage() const { return items::ItemsForAdd(ItemsToDrop->Cells()); }
  /// What is left of `Own`, with the durability that each item has now.
  std::vector<items::ItemForAdd> GetOwn() const;
  items::ItemsForAdd GetItemsFromStorageDoubleBottom() const {
    return AddDrop ? items::ItemsForAdd(AddDrop->ItemsDoubleBottom->Cells()) : items::ItemsForAdd();
  }
  /// Blocks the empty cells, so that nothing can be put into them, and unblocks all others.
  static void BlockEmpty(const items::IStorage& storage);

 private:
  static void Fill(items::IStorage& storage, const std::vector<items::ItemForAdd>& items);
};

/// Returns from `things` at most as many of each item as `counted` says.
std::vector<items::ItemForAdd> Among(std::map<std::string, int> counted,
                                     const std::vector<items::ItemForAdd>& things);
std::vector<items::ItemForAdd> Among(const std::vector<items::ItemForAdd>& counted,
                                     const std::vector<items::ItemForAdd>& things);

}  // namespace game::world
