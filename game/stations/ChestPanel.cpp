#include "game/stations/ChestPanel.hpp"

#include <algorithm>

#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/items/InventoryPopups.hpp"
#include "game/items/Transfer.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::stations {

COMPONENT(UIChestPanelExtendable)

void UIChestPanelExtendable::ListenTransfer(const ui::Action& onPut, const ui::Action& onGet) {
  ListenTo(_putAllInChest, onPut);
  ListenTo(_getAllFromChest, onGet);
}

void UIChestPanelExtendable::RefreshButtons(bool canGet, bool canPut) {
  _getAllFromChest->SetBlockedWithChangeTransparency(!canGet);
  _putAllInChest->SetBlockedWithChangeTransparency(!canPut);
}

void UIChestPanelExtendable::ShowFull() {
  ui::SceneObjectHelpers::Activate(_full);
  _full->SetTrigger("Show");
}

/// Remembers the chest, because another station may be opened above this window.
void ChestManagerExtendable::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _view->ScrollToTop();
  _stationManager.OpenPrevChest();
  _chest = _stationManager.Current;
}

void ChestManagerExtendable::Listen() {
  _storage = _chest->StorageInput;
  Grow();
  _selection.Register({_storage});
  _selection.Listen(this, &ChestManagerExtendable::Refresh);
  _selection.PutFilter(this, &ChestManagerExtendable::MayPut);
  _view->SetHeader(_localization.Get(_chest->Name(), "Name"));
  ShowCells();  // before `Listen`, because each cell listens for its storage
  _view->Listen([this](int cell, const StorageRef& storage) { _selection.OnClick(cell, *storage); },
                [this](int cell, const StorageRef& storage) { _selection.OnDrag(cell, *storage); }, nullptr,
                [this] { OfferMore(); }, _dragItem);
  _view->ListenTransfer([this] { Move(Carried(), _storage, false); },
                        [this] { Move(_storage, Carried(), true); });
  _selection.Refresh();
}

void ChestManagerExtendable::Unlisten() {
  _selection.Unregister({_storage});
  _selection.PutUnfilter(this);
  _selection.Unlisten(this, &ChestManagerExtendable::Refresh);
  _view->Unlisten();
}

int ChestManagerExtendable::OpenCells() const {
  return static_cast<int>(std::ranges::count_if(
      _storage->Cells(), [](const items::CellRef& cell) { return !cell->IsBlocked(); }));
}

void ChestManagerExtendable::Grow() {
  const int size = _storage->Length(), largest = _settings.GetModel("Chest").MaxSize();
  if (size >= largest) return;
  _factory.ResizeStorage(_storage->Uid(), largest);
  for (int cell = size; cell < largest; ++cell) _storage->Cells()[cell]->SetBlocked(true);
}

void ChestManagerExtendable::ShowCells() {
  const items::StorageModel& model = _settings.GetModel("Chest");
  const bool canGrow = model.NextSize(OpenCells()) > 0;
  _view->Refresh(_storage, canGrow ? model.Next(OpenCells()).Cost : 0);
  _view->SetButtonVisible(false, canGrow, 0);
  Refresh();
}

void ChestManagerExtendable::OfferMore() {
  const items::StorageModel& model = _settings.GetModel("Chest");
  const items::StorageModel::Level& next = model.Next(OpenCells());
  const auto grow = [this, storage = _storage, size = next.Size] {
    for (int cell = 0; cell < std::min(size, storage->Length()); ++cell)
      storage->Cells()[cell]->SetBlocked(false);
    if (storage == _storage) ShowCells();
  };
  _windows.Window<items::VideoOrDublonsExtendedManager, items::VideoOrDublonsExtendedValue>().Fire(
      {.WindowType = items::VideoOrDublonsTypeWindow::OpenInventoryCell,
       .WatchKey = engine::Format("chest_extension.{0}.{1}", _chest->Uid, next.Size),
       .MaxWatchVideo = next.Video,
       .Cost = next.Cost,
       .OnBuy = grow,
       .Analytics = "chest_extension"});
}

void ChestManagerExtendable::Refresh() {
  const auto holdsAnything = [](const StorageRef& storage) {
    return std::ranges::any_of(storage->Cells(), [](const items::CellRef& cell) { return cell->Thing(); });
  };
  _view->items::UIInventoryPanelExtendable::Refresh();
  _view->RefreshButtons(holdsAnything(_storage), holdsAnything(Carried()));
}

void ChestManagerExtendable::Move(const StorageRef& from, const StorageRef& to, bool offersMore) {
  // Items such as gold, which chests of older saves may hold, take effect instead of moving.
  for (const items::CellRef& cell : from->Cells()) _instantEffects.Apply(*cell, from->Uid());
  const bool isAll = items::Transfer(*from, *to);
  from->Fire();
  to->Fire();
  Refresh();
  _inventory.Refresh();
  if (isAll) return;
  _view->ShowFull();
  if (offersMore) _offer.CheckShowOffer("Chest", nullptr, true);
}

bool ChestManagerExtendable::MayPut(const items::SelectionManager::PutFilterData& data) {
  const StorageRef& to = data.ContainerTo.Storage;
  return data.ContainerFrom.Storage && to && data.IndexTo < to->Length() &&
         !to->Cells()[data.IndexTo]->IsBlocked();
}

}  // namespace game::stations
