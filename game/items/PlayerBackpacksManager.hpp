// The cells in which the player carries things: the pockets, cells that were added to them, the worn backpack
// and bought inventories, joined into one container. Belt and clothes are apart.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/items/AddInventory.hpp"
#include "game/items/ExtendableBackpackSettings.hpp"

namespace game::items {

class PlayerBackpacksManager {
 public:
  using StorageRef = std::shared_ptr<IStorage>;
  using StackRef = std::shared_ptr<StackContainer>;
  static constexpr const char *SAVE_KEY = "selected.player.backpack", *SAVE_KEY2 = "extend.is.done";

  PlayerBackpacksManager();

  /// Takes over from the save what the player owns and wears.
  void Init();

  /// All these cells. Call this anew at each use, since they change with what the player wears and buys.
  StackRef GetLargeBackpack();
  // The same by tabs: first all but the bought inventories, then each of those, or null.
  StackRef GetCombinedContainer() { return Join(_combined, Combined()); }
  StorageRef GetFirstStorage() { return GetCombinedContainer()->Storage; }
  StorageRef GetSecondStorage() const { return Bought(0); }
  StorageRef GetThirdStorage() const { return Bought(1); }
  /// How many of a thing the player carries, also worn ones.
  int Count(const core::ThingType& thing);
  /// How many things lie in the cells that can be used.
  static int CountAllItemsInStorage(const StorageRef& storage);

  /// Opens one more cell beside the basic inventory.
  void CreateExtend();
  int SizeExtend() const { return _sizeExtend; }
  bool IsAlreadyExtendMaxSize() const { return _sizeExtend >= _backpackSettings.ExtendStorageMaxSize; }

  StorageRef GetBackpack(const std::string& item) const;  // null when the item is no backpack
  int GetSizeBackpackForItem(const std::string& item) const {
    return _backpackSettings.GetSizeBackpackForItem(item);
  }
  static int GetQuantity(const StorageRef& backpack);  // how many cells hold something
  void ClearIfItemIsStorage(const std::string& item);
  /// Moves what lies in the worn backpack into the backpack `item`, as far as there is room.
  void TransferItemsFromCurrentToBackpack(const std::string& item);

  StorageRef SelectedBackpack;  // the cells of the worn backpack, or null
  StorageRef Extend;            // the cells added to the pockets, or null

 private:
  struct Joined {
    std::vector<StorageRef> Of;
    StackRef Container;
  };

  void LoadSelected();
  void SaveSelected();
  void ShowExtend();
  void OnBackpackActivate(bool isActivate, const std::string& item);
  std::vector<StorageRef> Combined() const;
  StorageRef Bought(size_t index) const;
  const StackRef& Join(Joined& kept, std::vector<StorageRef> storages);

  ContainersFactory& _containersFactory = engine::Bound();
  const ExtendableBackpackSettings& _backpackSettings = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  AddInventory& _addInventory = engine::Bound();
  std::map<std::string, StorageRef> _pBackPacks;  // by item
  std::string _selected;                          // the item of the worn backpack
  int _sizeExtend = 0;
  Joined _combined, _large;
};

}  // namespace game::items
