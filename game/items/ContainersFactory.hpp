// Every storage of the player that a save keeps, by its uid, and the containers over them.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"
#include "game/items/Containers.hpp"
#include "game/save/PlayerJson.hpp"

namespace game::items {

/// The uid that an item of an older save has now.
std::string PresentItem(const std::string& uid);

class ContainersFactory {
 public:
  using StorageRef = std::shared_ptr<IStorage>;
  template <class T>
  using ContainerRef = std::shared_ptr<T>;

  /// The registered storage as it is, or a new one from the settings.
  StorageRef Container(const Storage::Settings& settings);
  StorageRef Container(const std::string& id, int length, int unblocked = 0) {
    return Container({.Uid = id, .Size = length, .UnblockedCells = unblocked});
  }
  // What every player carries.
  StorageRef Belt() { return Container("Belt", 5); }
  StorageRef Backpack() { return Container({.Uid = "Backpack", .Size = 10, .Resizable = true}); }
  StorageRef Equipment() { return Container("Equipment", 4); }
  StorageRef GetSavedContainer(const std::string& id) const;  // null when unknown
  const std::map<std::string, StorageRef>& Storages() const { return _storages; }

  ContainerRef<CellContainer> Cell(StorageRef storage) const {
    return Over<CellContainer>(std::move(storage));
  }
  ContainerRef<StackContainer> Stack(StorageRef storage) const {
    return Over<StackContainer>(std::move(storage));
  }
  /// A storage with the cells of all `storages`, one storage after the other.
  StorageRef Join(const std::vector<StorageRef>& storages);
  ContainerRef<StackContainer> SuperStack(const std::vector<StorageRef>& storages) {
    return Stack(Join(storages));
  }
  ContainerRef<CellContainer> SuperCell(const std::vector<StorageRef>& storages) {
    return Cell(Join(storages));
  }

  /// The saved entry of this uid, or a copy of `entry` when there is none yet. All callers share it.
  std::shared_ptr<save::LongEntry> Entry(const std::string& uid, const save::LongEntry& entry);
  std::shared_ptr<save::StringEntry> StringEntry(const std::string& uid, const save::StringEntry& entry);
  /// Removes the entry of this uid and returns it, or null when there was none.
  std::shared_ptr<save::LongEntry> TakeEntry(const std::string& uid);

  void Load(save::PlayerJson& playerJson);
  void Save(save::PlayerJson& playerJson);
  /// Replaces what all storages hold.
  void LoadStorages(const std::vector<core::StorageJson>& saved);
  std::vector<core::StorageJson> SaveStorages() const;

  void ResizeStorage(const std::string& uid, int size);
  void ResizeBackpack(int size);
  bool RemoveContainer(const std::string& storageUid) { return _storages.erase(storageUid) > 0; }
  /// Takes what is lost with an inventory out of every storage, and clears every entry. The storages stay
  /// registered, because containers of the whole run lie over them.
  void RemoveAllContainers();

  /// Items that lost their place when a save was loaded. `AddItemAfterSetNewInterface` takes them over when
  /// the game scene starts.
  std::vector<core::Ingredient> Taken;

 private:
  template <class T>
  ContainerRef<T> Over(StorageRef storage) const {
    return std::make_shared<T>(_database, std::move(storage));
  }
  void Read(const core::StorageJson& saved);
  void MigrateBelt();
  void MigrateBackpack();

  const Items& _database = engine::Bound();
  core::IDataService& _service = engine::Bound();
  std::map<std::string, StorageRef> _storages;
  std::vector<std::weak_ptr<SuperStorage>> _joined;
  int _lastJoined = 0;
  std::map<std::string, std::shared_ptr<save::LongEntry>> _entries;
  std::map<std::string, std::shared_ptr<save::StringEntry>> _stringEntries;
};

}  // namespace game::items
