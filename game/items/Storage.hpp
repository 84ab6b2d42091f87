// Cells hold items, storages hold cells. Windows, stations and containers share and change the same cells; a
// storage tells its listeners only when somebody calls `Fire`.
#pragma once

#include <climits>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/container/Signal.hpp"
#include "game/core/StorageJson.hpp"
#include "game/items/Items.hpp"

namespace game::items {

class Cell {
 public:
  const Item* Thing() const { return _thing; }
  int Quantity() const { return _quantity; }
  int Durability() const { return _durability; }
  int StackSize() const { return _stackSize; }  // the cell's own limit; INT_MAX: none
  bool IsAvailable() const { return _isAvailable; }
  bool IsBlocked() const { return _isBlocked; }  // takes no other items, and never counts as empty
  void SetBlocked(bool blocked);
  bool IsBroken() const { return _durability < 1; }
  float DurabilityPercent() const;  // 0 to 1
  bool IsEmpty() const { return !_thing && !_isBlocked; }
  bool Contains(const core::ThingType& thing) const { return _thing && _thing->Is(thing); }
  bool Contains(const std::string& thing) const { return _thing && _thing->GetUid() == thing; }
  bool EqualByThingClass(ThingUse use) const { return _thing && _thing->Use == use; }
  /// True for an item that the player loses with the inventory.
  bool IsLostAtDeath() const { return _thing && _thing->IsLostAtDeath(); }
  const std::string& LastBrokenItem() const { return _lastBrokenItem; }

  // A durability of 0 stands for a new item.
  void Put(const Item& item, int count, int durability = 0);  // adds to the stack; nothing when blocked
  void Set(const Item* item, int count, int durability = 0);
  void Add(int count);        // adds at least 1, up to a full stack; building parts have no limit
  void UnsafeAdd(int count);  // adds at least 1
  void SafeAdd(int count);    // adds up to a full stack; less than 1 is an error
  void Remove(int count);     // throws and changes nothing if there are fewer
  void Reset();
  /// Wears the item out by `value`. A broken item leaves the cell. In the sandbox nothing wears out.
  void UseItem(int value = 1);
  void Repair() { _durability = _thing ? _thing->Durability : 0; }
  void SetDurability(int durability) { _durability = durability; }
  void SetStackSize(int size) { _stackSize = size; }
  void SetAvailable(bool available) { _isAvailable = available; }
  void CopyFrom(const Cell& other);
  void Swap(Cell& other);

  bool Selected = false;
  engine::Signal<> OnUpdateDurability;

 private:
  const Item* _thing = nullptr;
  int _quantity = 0, _durability = 0;
  int _stackSize = INT_MAX;
  bool _isAvailable = true, _isBlocked = false;
  std::string _lastBrokenItem;
};
using CellRef = std::shared_ptr<Cell>;

core::CellData ToData(const Cell& cell);

class IStorage {
 public:
  virtual ~IStorage() = default;
  virtual const std::string& Uid() const = 0;
  virtual const std::vector<CellRef>& Cells() const = 0;
  virtual void Clear(bool hardReset) = 0;
  virtual void Fire() = 0;
  virtual void Resize(int size) = 0;

  Cell* Selected() const;
  int Length() const { return static_cast<int>(Cells().size()); }
  Cell* Find(const core::ThingType& kind) const { return Find(kind.Uid); }
  Cell* Find(const std::string& uid) const;
  Cell* Find(ThingClass thingClass) const;
  std::vector<CellRef> CopyCells() const;
  /// True when no cell holds anything, apart from blocked ones.
  bool IsEmpty() const;

  /// Listening twice is the same as once.
  template <class Listener, class Owner>
  void Listen(Listener* listener, void (Owner::*method)()) {
    for (engine::Signal<>* signal : Signals()) {
      signal->Leave(listener, method);
      signal->Listen(listener, method);
    }
  }
  template <class Listener, class Owner>
  void Unlisten(Listener* listener, void (Owner::*method)()) {
    for (engine::Signal<>* signal : Signals()) signal->Leave(listener, method);
  }

  std::string Name;

 protected:
  friend class SuperStorage;
  virtual std::vector<engine::Signal<>*> Signals() = 0;
};

class Storage : public IStorage {
 public:
  struct Settings {
    std::string Uid;
    int Size = 0;
    bool Resizable = false;
    int UnblockedCells = 0;  // the cells from here on are blocked; 0: none is
    FIELDS(Settings, Uid, Size, Resizable, UnblockedCells)
  };

  explicit Storage(const Settings& settings);

  const std::string& Uid() const override { return _uid; }
  const std::vector<CellRef>& Cells() const override { return _cells; }
  /// Clears all cells, or without `hardReset` only what is lost with an inventory.
  void Clear(bool hardReset) override;
  void Fire() override { _changed.Fire(); }
  /// Cuts off the last cells with what they hold, or adds empty ones. The other cells stay the same.
  void Resize(int size) override;
  void ResizeOnDelta(int delta) { Resize(Length() + delta); }
  /// Clears what is lost with an inventory, but spares the first `after` cells with such items.
  void ClearAfterCells(int after);
  int GetItemsQuantityInFirstFilledCells(int amountCells) const;
  bool Resizable() const { return _resizable; }

 private:
  std::vector<engine::Signal<>*> Signals() override { return {&_changed}; }

  std::string _uid;
  bool _resizable;
  std::vector<CellRef> _cells;
  engine::Signal<> _changed;
};

/// Several storages as one row of cells, which are the members' own.
class SuperStorage : public IStorage {
 public:
  explicit SuperStorage(std::string uid) : _uid(std::move(uid)) {}

  void Add(std::shared_ptr<IStorage> storage);  // a super storage is an error
  const std::vector<std::shared_ptr<IStorage>>& Containers() const { return _containers; }
  std::vector<std::string> GetThingTypes() const;

  const std::string& Uid() const override { return _uid; }
  const std::vector<CellRef>& Cells() const override { return _cells; }
  void Clear(bool hardReset) override;
  void Fire() override;
  void Resize(int size) override;  // whatever the size: collects the members' cells anew

 private:
  std::vector<engine::Signal<>*> Signals() override;

  std::string _uid;
  std::vector<std::shared_ptr<IStorage>> _containers;
  std::vector<CellRef> _cells;
};

}  // namespace game::items
