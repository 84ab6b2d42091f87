// The one selected cell among all windows that show items, and what players do with it. A window registers
// the storages that it shows, tells with filters what may go where, and hears when to draw anew.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/items/ContainersFactory.hpp"

namespace game::items {

class Consumator;
class InstantEffects;

/// Functions that are asked whether something is allowed. Each of them can refuse.
template <class... Asked>
class Filters {
 public:
  template <class T>
  void Add(T* owner, bool (T::*filter)(Asked...)) {
    _filters.push_back({owner, [=](Asked... asked) { return (owner->*filter)(asked...); }});
  }
  void Remove(const void* owner) {
    std::erase_if(_filters, [=](const auto& filter) { return filter.first == owner; });
  }
  bool Allow(Asked... asked) const {
    return std::all_of(_filters.begin(), _filters.end(),
                       [&](const auto& filter) { return filter.second(asked...); });
  }

 private:
  std::vector<std::pair<const void*, std::function<bool(Asked...)>>> _filters;
};

class SelectionManager {
 public:
  using StorageRef = std::shared_ptr<IStorage>;
  using ContainerRef = std::shared_ptr<CellContainer>;

  /// A drop of the selected cell. `Cell` is the target, or the selected one when it is to be split.
  struct PutFilterData {
    items::Cell& Cell;
    int IndexFrom;
    CellContainer& ContainerFrom;
    int IndexTo;
    CellContainer& ContainerTo;
  };

  SelectionManager();

  void Register(const std::vector<StorageRef>& storages);
  void Unregister(const std::vector<StorageRef>& storages);
  bool IsRegistered(const std::string& storageUid) const { return Find(storageUid) != nullptr; }
  ContainerRef Get(const IStorage& storage) const { return Find(storage.Uid()); }

  /// `filter` is asked before the selected cell is split or dropped on a slot.
  template <class T>
  void Filter(T* owner, bool (T::*filter)(const Cell* selected, int index, CellContainer& container)) {
    _filters.Add(owner, filter);
  }
  void Unfilter(const void* owner) { _filters.Remove(owner); }
  template <class T>
  void PutFilter(T* owner, bool (T::*filter)(const PutFilterData& data)) {
    _putFilters.Add(owner, filter);
  }
  void PutUnfilter(const void* owner) { _putFilters.Remove(owner); }

  template <class T, class Owner>
  void Listen(T* listener, void (Owner::*redraw)()) {
    _redraw.Listen(listener, redraw);
  }
  template <class T, class Owner>
  void Unlisten(T* listener, void (Owner::*redraw)()) {
    _redraw.Leave(listener, redraw);
  }

  /// Selects the pressed slot. False when its storage isn't registered, or nothing can be selected now.
  bool OnClick(int index, const IStorage& storage);
  /// Drops the selected item on this cell, if the filters agree: it moves, merges or swaps. Items that never
  /// lie in a pocket, such as currency, take effect as soon as they leave their storage, also in a swap.
  bool OnDrag(int index, const IStorage& storage);
  void Select(int index, const IStorage& storage) { OnClick(index, storage); }
  /// Moves an item from what the player carries into what is open beside it, or back, as far as there is
  /// room.
  void QuickTransfer(int index, const IStorage& storage);
  void Deselect();
  /// Unmarks all cells and redraws them, but keeps the selection.
  void Refresh();

  // What the buttons do with the selected cell.
  void OnConsume();
  void OnUseSkin();
  void OnSplit();
  void OnRemove();

  /// The selected cell, or else the first marked one, whose container is selected then.
  Cell* GetSelected();
  int GetIndex() const;
  int GetSelectedIndex() const;  // of the marked cell in `SelectedContainer`, or -1
  bool IsSelectedDesctructable();

  CellRef Selected;
  ContainerRef SelectedContainer;
  bool IsLocked = false;  // nothing is selected, moved or thrown away

 private:
  ContainerRef Find(const std::string& storageUid) const;
  bool Allows(int index, CellContainer& container) const;
  bool AllowsPut(Cell& cell, int index, CellContainer& container) const;
  bool Mark(int index, const ContainerRef& container);
  Cell* PlaceForHalf(Cell& whole) const;
  void MoveTo(int index, CellContainer& container);
  void SendTo(const ContainerRef& target, int index, const ContainerRef& from, bool onStacks);
  void OnPut(int from, StorageRef fromStorage, int to, StorageRef toStorage);
  void OnItemsRemoved(const std::vector<std::string>&, const std::vector<int>&, const std::string&) {
    Refresh();
  }

  ContainersFactory& _factory = engine::Bound();
  Consumator& _consumator = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  InstantEffects& _instantEffects = engine::Bound();
  std::vector<ContainerRef> _containers;
  Filters<const Cell*, int, CellContainer&> _filters;
  Filters<const PutFilterData&> _putFilters;
  engine::Signal<> _redraw;
};

}  // namespace game::items
