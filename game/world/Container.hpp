// The things in a box, and how it opens.
#pragma once

#include <map>

#include "game/items/ItemsForAdd.hpp"
#include "game/world/DropContainers.hpp"

namespace game::world {

struct Container {
  using StorageRef = std::shared_ptr<items::IStorage>;

  /// A second compartment, opened for a price.
  struct DoubleBottom {
    StorageRef ItemsDoubleBottom;
    std::string ItemToOpen;
    int ItemToOpenCount = 0;  // 0: there is nothing to open
    bool IsDoubleBottomOpen = false;
    int DoubleBottomVideoShown = 0;  // films watched for it so far
  };

  Container() = default;
  /// Freshly filled from its row.
  Container(std::string uid, const DropContainerModel& row, const DropContainerModel::Entries& entries,
            const DropContainerModel::Entries& below);
  /// A bundle, with no second compartment.
  Container(std::string uid, const std::vector<items::ItemForAdd>& items);

  std::string Uid, Name, Icon;
  TypeDropContainers TypeDropContainer = TypeDropContainers::Standart;
  bool IsDoubled = true;  // the loot can still be doubled
  bool IsOpenAnimation = false;
  bool StoodEmpty = false;  // held nothing when the player came
  int ProbalityMainPrize = 0;
  std::string IslandUnique;            // where it stands, on an island
  std::vector<items::ItemForAdd> Own;  // what the player keeps in it
  StorageRef ItemsToDrop;
  std::optional<DoubleBottom> AddDrop;

  /// Beside what the player keeps in it.
  void SetNewItems(const DropContainerModel::Entries& entries);
  /// One more. It may find no room in a full box.
  void AddItem(const std::string& item, int durability);
  // Instead of what is there.
  void FillStorage(const std::vector<items::ItemForAdd>& items) { Fill(*ItemsToDrop, items); }
  void FillStorageDoubleBottom(const std::vector<items::ItemForAdd>& items) {
    if (AddDrop) Fill(*AddDrop->ItemsDoubleBottom, items);
  }
  items::ItemsForAdd GetItemsFromStorage() const { return items::ItemsForAdd(ItemsToDrop->Cells()); }
  /// What the player keeps in it, as worn as it is now.
  std::vector<items::ItemForAdd> GetOwn() const;
  items::ItemsForAdd GetItemsFromStorageDoubleBottom() const {
    return AddDrop ? items::ItemsForAdd(AddDrop->ItemsDoubleBottom->Cells()) : items::ItemsForAdd();
  }
  /// Only cells that hold something take things.
  static void BlockEmpty(const items::IStorage& storage);

 private:
  static void Fill(items::IStorage& storage, const std::vector<items::ItemForAdd>& items);
};

/// Of these things only those that are counted here.
std::vector<items::ItemForAdd> Among(std::map<std::string, int> counted,
                                     const std::vector<items::ItemForAdd>& things);

}  // namespace game::world
