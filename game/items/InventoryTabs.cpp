#include "game/items/InventoryTabs.hpp"

#include <algorithm>
#include <utility>

#include "engine/scene/Describe.hpp"
#include "game/items/InventoryPopups.hpp"
#include "game/shop/OneItemOffer.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::items {
namespace {

int FreePlace(const IStorage& storage) {
  const auto& cells = storage.Cells();
  const auto free = std::find_if(cells.begin(), cells.end(), [](const CellRef& cell) {
    return cell->IsEmpty() && cell->IsAvailable() && cell->Quantity() == 0;
  });
  return free == cells.end() ? -1 : static_cast<int>(free - cells.begin());
}

}  // namespace

COMPONENT(RedMarkerView)
COMPONENT(InventoryTab)
COMPONENT(InventoryTabSwitcherView)

void RedMarkerView::Set(int value) {
  Owner().SetActive(value > 0);
  _value->SetText(std::to_string(std::min(value, 99)));
}

void InventoryTab::Set(bool isEnabled, bool isActive) {
  Owner().Find<engine::Image>()->Color = isActive ? _activeTabColor : _inactiveTabColor;
  ui::SceneObjectHelpers::ShowEither(_enabledView, _disabledView, isEnabled);
}

void InventoryTab::ListenEndDrag(std::function<void(int)> onDrag, int index) {
  _onDrag = std::move(onDrag);
  _indexDrag = index;
}

void InventoryTabSwitcherView::Listen(const std::function<void(int)>& onClick,
                                      const std::function<void(int)>& onEndDrag) {
  for (int index = 0; index < static_cast<int>(_tabs.size()); ++index) {
    _tabs[index]->Listen(onClick, index);
    _tabs[index]->ListenEndDrag(onEndDrag, index);
  }
}
void InventoryTabSwitcherView::Unlisten() {
  for (const auto& tab : _tabs) tab->Unlisten();
}

void InventoryTabSwitcherManager::AttachView(InventoryTabSwitcherView& view) {
  _view = view;
  _view->Listen([this](int index) { OnClick(index); }, [this](int index) { OnEndDrag(index); });
  Refresh();
  _inventoryTabChange.Fire(_currentOpenTab);
}

void InventoryTabSwitcherManager::DetachView() {
  if (_view) _view->Unlisten();
}

void InventoryTabSwitcherManager::Refresh() {
  if (!_view) return;
  for (int tab = 0; tab < TABS; ++tab)
    _view->Set(tab, _addInventory.CurrentLevel() >= tab, tab == _currentOpenTab);
  RedMarksShow();
}

void InventoryTabSwitcherManager::RedMarksShow() {
  const std::array<int, TABS> counts = Counts();
  if (!_redMarkShowed) _redMarkShowed = counts;
  for (int tab = 0; tab < TABS; ++tab) {
    int& seen = (*_redMarkShowed)[tab];
    if (tab == _currentOpenTab) seen = counts[tab];
    _view->SetNotShowQuantity(tab, counts[tab] - seen);
  }
}

std::array<int, InventoryTabSwitcherManager::TABS> InventoryTabSwitcherManager::Counts() const {
  using Backpacks = PlayerBackpacksManager;
  return {Backpacks::CountAllItemsInStorage(_backpacksManager.GetFirstStorage()),
          Backpacks::CountAllItemsInStorage(_backpacksManager.GetSecondStorage()),
          Backpacks::CountAllItemsInStorage(_backpacksManager.GetThirdStorage())};
}

void InventoryTabSwitcherManager::OnClick(int index) {
  Refresh();
  if (_addInventory.CurrentLevel() < index) return BuyAddInventory();
  if (std::exchange(_currentOpenTab, index) != index) _selection.Deselect();  // the cell is hidden now
  Refresh();
  _inventoryTabChange.Fire(index);
}

void InventoryTabSwitcherManager::Show(const IStorage& storage) {
  int tab = TABS - 1;
  while (tab > 0 && Target(tab).get() != &storage) --tab;
  OnClick(tab);
}

void InventoryTabSwitcherManager::OnEndDrag(int index) {
  if (!_selection.Selected || !_selection.Selected->Thing()) return;
  const StorageRef storage = Target(index);
  const int place = storage ? FreePlace(*storage) : -1;
  if (place < 0) return;
  _selection.OnDrag(place, *storage);
  Refresh();
}

InventoryTabSwitcherManager::StorageRef InventoryTabSwitcherManager::Target(int tab) const {
  if (tab == 1) return _backpacksManager.GetSecondStorage();
  if (tab == 2) return _backpacksManager.GetThirdStorage();
  const StorageRef first = _backpacksManager.GetFirstStorage();
  const auto joined = std::dynamic_pointer_cast<SuperStorage>(first);
  if (!joined) return first;
  for (const StorageRef& member : joined->Containers())
    if (FreePlace(*member) >= 0) return member;
  return nullptr;
}

void InventoryTabSwitcherManager::BuyAddInventory() {
  if (_addInventory.CurrentLevel() == 0) return BuySecondInventory();
  if (_addInventory.CurrentLevel() == 1) BuyThirdInventory();
}

void InventoryTabSwitcherManager::BuySecondInventory() {
  const int cost = _extraSettings.CostSecondInventory;
  const auto paid = [this] {
    _onBack.Fire();
    SuccessBuy();
  };
  _windows.Window<InventoryTabOpenManager, InventoryTabOpenValue>().Fire(
      {cost, [=, this] {
         _dublonSignals.DublonSubtract.Fire(
             {.Value = cost, .OnEnough = paid, .Placement = "second_inventory"});
       }});
}

void InventoryTabSwitcherManager::SuccessBuy() {
  _addInventory.AddInventoryLevel();
  Refresh();
}

void InventoryTabSwitcherManager::BuyInventory(const std::string& uid) {
  _windows.Window<shop::OneItemOfferManager, shop::OneItemOfferValue>().Fire(
      {.Item = uid, .OnBuy = [this] { Refresh(); }});
}

}  // namespace game::items
