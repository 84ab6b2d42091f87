// Views on a storage with the rules of items: the stack container works on the whole, the cell container on
// single cells as drag and drop does. Several containers may share one storage.
#pragma once

#include <map>

#include "engine/container/Bound.hpp"
#include "game/items/Storage.hpp"

namespace game::items {

class AbstractContainer {
 public:
  AbstractContainer(const Items& database, std::shared_ptr<IStorage> storage)
      : Storage(std::move(storage)), _database(database) {}
  virtual ~AbstractContainer() = default;

  Cell* Selected() const { return Storage->Selected(); }
  bool Contains(const core::ThingType& value) const { return !value.IsNone() && Storage->Find(value); }
  bool Contains(const std::string& uid) const { return !uid.empty() && Storage->Find(uid); }
  /// Looks only at the first cell that holds the item, not at the total.
  bool Contains(const std::string& uid, int count) const;
  bool ContainsThingUse(ThingUse value) const;
  void Clear() { Storage->Clear(false); }
  void ClearAll() { Storage->Clear(true); }
  int Empty() const;  // the first empty cell, or -1
  bool Full() const { return Empty() < 0; }
  void Deselect();

  template <class Listener, class Owner>
  void Listen(Listener* listener, void (Owner::*method)()) {
    Storage->Listen(listener, method);
  }
  template <class Listener, class Owner>
  void Unlisten(Listener* listener, void (Owner::*method)()) {
    Storage->Unlisten(listener, method);
  }

  std::shared_ptr<IStorage> Storage;

 protected:
  const Items& _database;
};

class StackContainer : public AbstractContainer {
 public:
  using AbstractContainer::AbstractContainer;

  /// False when not everything fitted. What did fit stays, and the listeners aren't told. Ask `IsEnoughSpace`
  /// first to put all or nothing. An unknown item is an error.
  bool Put(const core::ThingType& value, int count, int durability = 0);
  bool IsEnoughSpace(const core::ThingType& value, int count) const;
  /// Whether all these items find room together.
  bool IsEnoughSpace(const std::map<std::string, int>& counts) const;
  int GetFitAmount(const core::ThingType& value, int count) const;  // how many of these would be placed

  int Count(const core::ThingType& value) const { return Count(value.Uid); }
  int Count(const std::string& uid) const;
  bool Remove(const core::ThingType& value);             // removes one item
  bool Remove(const core::ThingType& value, int count);  // removes all or none
  bool IsEnoughResourcesForRecipe(const Recipe& recipe, int amount = 1) const;
  void Select(const core::ThingType& value);  // selects all cells with this item; an error when there is none

  const Item* Head() const;  // the item of the first filled cell
  int GetFirstIndex(const std::string& uid) const;
  int GetFirstIndex(ThingUse use) const;
  const Item* GetFirstItem(const std::string& uid) const;
  const Item* GetFirstItem(ThingUse use) const;
  // These two change the cells without telling the listeners.
  void Set(int index, const std::string& uid);
  void Add(int index, int count);

 private:
  const Item& Known(const core::ThingType& value) const;
  int RoomInStacks(const Item& item, bool fillsBlocked) const;
  int CountWithoutRoom(const Item& item, int count, bool fillsBlocked) const;
};

class CellContainer : public AbstractContainer {
 public:
  using AbstractContainer::AbstractContainer;

  bool Check(int index) const { return index >= 0 && index < Storage->Length(); }
  bool Put(int index, const core::ThingType& thing, int count);
  bool Remove(int index, const core::ThingType& thing, int count);
  int FindFirstEmpty() const { return Empty(); }
  bool Swap(int index, Cell& other);
  /// Drops `other`, a cell of `container`, onto the cell at `index`. The caller tells the listeners of
  /// `container`.
  bool SwapOrCombine(int index, Cell& other, CellContainer& container);
  void AddToCell(Cell& self, Cell& other);
  void Select(int index);
  using AbstractContainer::Deselect;
  void Deselect(int index);
  int GetIndex(const Cell& cell) const;

 private:
  Cell* RoomFor(const Item& item, int count, const Cell& except) const;
};

/// Fired when items were taken, with their uids, how many of each, and what for.
struct RemoveItemsSuccess : engine::Signal<std::vector<std::string>, std::vector<int>, std::string> {};

/// Takes items out of a container, and fires `RemoveItemsSuccess`.
class ContainersProxy {
 public:
  void RemoveItems(const std::vector<CellRef>& cells, StackContainer& container,
                   const std::string& placement);
  void RemoveItems(const std::vector<core::Ingredient>& ingredients, StackContainer& container,
                   const std::string& placement);
  void RemoveItem(const core::ThingType& thing, int amount, StackContainer& container,
                  const std::string& placement);

 private:
  RemoveItemsSuccess& _removed = engine::Bound();
};

}  // namespace game::items
