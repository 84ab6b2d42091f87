// The tabs over the player's inventory: one that everybody has, and two that can be bought. A tab tells how
// many things have come into its cells since it was last open.
#pragma once

#include <array>

#include "engine/container/Bound.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/items/DragItemCell.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::items {

struct InventoryTabChange : engine::Signal<int> {};  // the tab that is open now

class RedMarkerView : public engine::Component {
 public:
  void Set(int value);

 private:
  engine::Ref<engine::Label> _value;
  FIELDS(RedMarkerView, _value)
};

/// A tab. An item that is dropped on it goes into the cells behind it.
class InventoryTab : public ui::UISimpleButton, public IEndDrag {
 public:
  void Set(bool isEnabled, bool isActive);
  void SetNotShowQuantity(int quantity) { _redMarker->Set(quantity); }
  void ListenEndDrag(std::function<void(int)> onDrag, int index);
  void EndDrag() override { ui::Do(_onDrag, _indexDrag); }

 private:
  engine::Color _inactiveTabColor, _activeTabColor;
  engine::Ref<engine::Object> _enabledView, _disabledView;
  engine::Ref<RedMarkerView> _redMarker;
  FIELDS(InventoryTab, _inactiveTabColor, _activeTabColor, _enabledView, _disabledView, _redMarker)

  std::function<void(int)> _onDrag;
  int _indexDrag = 0;
};

class InventoryTabSwitcherView : public engine::Component {
 public:
  void Listen(const std::function<void(int)>& onClick, const std::function<void(int)>& onEndDrag);
  void Unlisten();
  void Set(int index, bool isEnabled, bool isActive) { _tabs.at(index)->Set(isEnabled, isActive); }
  void SetNotShowQuantity(int index, int quantity) { _tabs.at(index)->SetNotShowQuantity(quantity); }

 private:
  std::vector<engine::Ref<InventoryTab>> _tabs;
  FIELDS(InventoryTabSwitcherView, _tabs)
};

class InventoryTabSwitcherManager {
 public:
  static constexpr int TABS = 3;

  void AttachView(InventoryTabSwitcherView& view);
  void DetachView();
  void Refresh();
  /// Opens the tab with this storage.
  void Show(const IStorage& storage);
  void BuyAddInventory();
  void SuccessBuy();  // adds the next inventory, which is paid for
  void BuyThirdInventory() { BuyInventory("third_inventory"); }
  // These sell the same inventories by the names that other stores have for them. Nothing calls these yet.
  void BuySecondInventoryIos() { BuyInventory("second_inventory"); }
  void BuyThirdInventoryIos() { BuyInventory("third_inventory_new"); }

 private:
  using StorageRef = std::shared_ptr<IStorage>;

  void OnClick(int index);
  void OnEndDrag(int index);
  void BuySecondInventory();
  void BuyInventory(const std::string& uid);
  void RedMarksShow();
  std::array<int, TABS> Counts() const;
  StorageRef Target(int tab) const;

  InventoryTabChange& _inventoryTabChange = engine::Bound();
  AddInventory& _addInventory = engine::Bound();
  PlayerBackpacksManager& _backpacksManager = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  core::OnBack& _onBack = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  SelectionManager& _selection = engine::Bound();

  engine::Ref<InventoryTabSwitcherView> _view;
  int _currentOpenTab = 0;
  std::optional<std::array<int, TABS>> _redMarkShowed;  // how many things each tab had when it was last seen
};

}  // namespace game::items
