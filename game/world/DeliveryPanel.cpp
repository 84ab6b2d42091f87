#include "game/world/DeliveryPanel.hpp"

#include "game/windows/ItemPopups.hpp"

namespace game::world {

void DeliveryPanel::Ask(const std::string& storage, Wanted wanted) {
  _wanted = std::move(wanted);
  const int count = static_cast<int>(_wanted.size());
  _storage = _containersFactory.Container(storage, count);
  const bool isUsual = _storage->Length() == count;
  items::ItemsForAdd surplus;  // an older version of the game may have wanted other items, or more
  for (int slot = 0; slot < _storage->Length(); ++slot) {
    items::Cell& cell = *_storage->Cells()[slot];
    const int kept = isUsual && cell.Contains(_wanted[slot].Thing) ? _wanted[slot].Amount : 0;
    if (cell.Quantity() <= kept) continue;
    surplus.Items.push_back({cell.Thing()->GetUid(), cell.Quantity() - kept});
    cell.Remove(cell.Quantity() - kept);
  }
  if (!isUsual) {
    _containersFactory.RemoveContainer(storage);
    _storage = _containersFactory.Container(storage, count);
  }
  if (!surplus.Items.empty())
    _addItems.Fire(
        {.Items = AlreadyCounted(surplus), .Placement = storage, .IfNotEnoughPlaceThenSendToMail = true});
  Refresh();
}

void DeliveryPanel::Listen() {
  _view->Listen([this] { IsDone() ? OnDone() : DeliverAll(); }, [this](int slot) { OnTap(slot); },
                [this](int slot) { OnDrop(slot); });
}

/// Puts in all wanted items that the player has, then explains the first that is still missing.
void DeliveryPanel::DeliverAll() {
  for (size_t slot = 0; slot < _wanted.size(); ++slot)
    for (const items::CellRef& cell : _backpacks.GetLargeBackpack()->Storage->Cells())
      Deliver(*cell, static_cast<int>(slot));
  Answer();
  for (size_t slot = 0; slot < _wanted.size(); ++slot)
    if (_storage->Cells()[slot]->Quantity() < _wanted[slot].Amount) return Explain(static_cast<int>(slot));
}

bool DeliveryPanel::IsDone() const {
  for (size_t slot = 0; slot < _wanted.size(); ++slot)
    if (_storage->Cells()[slot]->Quantity() < _wanted[slot].Amount) return false;
  return true;
}

auto DeliveryPanel::Missing() const -> Wanted {
  Wanted missing = _wanted;
  for (size_t slot = 0; slot < missing.size(); ++slot)
    missing[slot].Amount -=
        _storage->Cells()[slot]->Quantity() + _backpacks.GetLargeBackpack()->Count(missing[slot].Thing);
  std::erase_if(missing, [](const core::Ingredient& each) { return each.Amount <= 0; });
  return missing;
}

void DeliveryPanel::Use(const std::string& placement) {
  _containersProxy.RemoveItems(_wanted, *_containersFactory.Stack(_storage), placement);
  _windows.Close<windows::BackpackManager>();
}

void DeliveryPanel::Refresh() {
  UIWantedPanel::Content content = Describe();
  content.Wanted = _wanted;
  for (const items::CellRef& cell : _storage->Cells()) content.Have.push_back(cell->Quantity());
  const Wanted missing = Missing();
  content.IsReady = missing.empty();
  content.Owned = _itemLocator.Tell(missing);
  _view->Show(content);
}

void DeliveryPanel::Deliver(items::Cell& from, int slot) {
  const core::Ingredient& wanted = _wanted[slot];
  items::Cell& into = *_storage->Cells()[slot];
  const int count = std::min(wanted.Amount - into.Quantity(), from.Quantity());
  if (!from.Contains(wanted.Thing) || count <= 0) return;
  into.Set(wanted.Item, into.Quantity() + count);
  from.Remove(count);
}

void DeliveryPanel::Answer() {
  _selection.Deselect();
  Refresh();
  _view->Answer();
}

void DeliveryPanel::OnTap(int slot) {
  const auto& backpack = *_backpacks.GetLargeBackpack()->Storage;
  const int before = _storage->Cells()[slot]->Quantity();
  for (const items::CellRef& cell : backpack.Cells()) Deliver(*cell, slot);
  Answer();
  if (_storage->Cells()[slot]->Quantity() == before) Explain(slot);
}

void DeliveryPanel::OnDrop(int slot) {
  if (_selection.Selected) Deliver(*_selection.Selected, slot);
  Answer();
}

void InteractionWithItemsManager::Attach(engine::Object* parent) {
  DeliveryPanel::Attach(parent);
  Ask("NpcBackpack_" + _interactionManager.Uid(), _interactionManager.Wanted());
}

UIWantedPanel::Content InteractionWithItemsManager::Describe() const {
  const EventsByRules& step = _interactionManager.GetCurrentEvent();
  return {.Header = _localization.Get(_interactionManager.Uid(), "Name"),
          .Text = _localization.Get(_interactionManager.Uid(), "Description"),
          .Picture = step.Picture,
          .Button = _localization.Get("Buttons", step.ButtonKey.empty() ? "Give" : step.ButtonKey),
          .Wanted = {},
          .Have = {},
          .Ask = _localization.GetText("Npc.WantItem", _localization.Get(_interactionManager.Uid(), "Name"))};
}

void InteractionWithItemsManager::Explain(int slot) {
  std::map<std::string, int> missing;
  for (const core::Ingredient& each : Missing()) missing[each.Thing.Uid] = each.Amount;
  if (missing.empty()) return DeliveryPanel::Explain(slot);
  _windows.Window<windows::NoHaveItemManager, std::map<std::string, int>>().Fire(missing);
}

void InteractionWithItemsManager::OnDone() {
  Use(Uid());
  _interactionManager.ObjectTakeItem();
}

}  // namespace game::world
