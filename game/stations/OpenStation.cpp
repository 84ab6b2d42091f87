#include "game/stations/OpenStation.hpp"

#include <algorithm>

#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/items/Gathered.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::stations {
namespace {

/// Whether `target` is empty, or holds the same item and has room for all that is moved.
bool Fits(const items::Cell& moved, const items::Cell& target) {
  return !target.Thing() || (target.Thing() == moved.Thing() &&
                             target.Quantity() + moved.Quantity() <= moved.Thing()->StackSize);
}

/// Shows a cell for each of these things, with the thing's icon while the cell is empty. Tutorials find the
/// cell by `role` and the thing's uid.
void Show(items::UIDragContainerDisplay& display, const std::vector<core::Ingredient>& things,
          const std::string& role) {
  display.Refresh();
  for (size_t place = 0; place < display.Cells.size(); ++place) {
    items::UIDragItemCell& cell = *display.Cells[place];
    const items::Item* const item = place < things.size() ? things[place].Item : nullptr;
    cell.Owner().SetActive(item || cell.IsItem() || things.empty());
    if (!item) continue;
    if (auto* const target = cell.Owner().Find<quests::IInteractableComponent>())
      target->SetComponentUid(role + item->GetUid());
    if (cell.IsItem()) continue;
    cell.SetBackground(item->Icon, std::to_string(things[place].Amount));
    if (auto* const description = cell.Owner().Find<items::CraftObjectDescription>())
      description->SetItem(item);
  }
}

}  // namespace

void UIOpenStationPanel::ListenCells(const StationInstance& station, const OnCell& onClick,
                                     const OnCell& onDrag, items::UIDragItem* dragItem) {
  if (_input) {
    _input->Initialize(station.StorageInput, true);
    ListenTo(_input, onClick, onDrag, dragItem);
  }
  if (_output) _output->Initialize(station.StorageOutput, true);
}

void UIOpenStationPanel::RefreshCells(const StationRecipe* recipe) {
  const StationRecipe none, &shown = recipe ? *recipe : none;
  if (_input) Show(*_input, shown.Consume, "Input");
  if (_output) Show(*_output, shown.Result, "Output");
}

void UIOpenStationPanel::ShowInventoryFull() {
  ui::SceneObjectHelpers::Activate(_inventoryFull);
  _inventoryFull->SetTrigger("Show");
}

quests::InteractableComponentStationInput* UIOpenStationPanel::FirstPlace() const {
  const auto* const cell = _input && !_input->Cells.empty() ? _input->Cells.front().Get() : nullptr;
  return cell ? cell->Owner().Find<quests::InteractableComponentStationInput>() : nullptr;
}

void UIOpenStationPanel::UpdateInteractable(const items::Item& taken) const {
  if (auto* const place = FirstPlace()) place->SetComponentUid("Input" + taken.GetUid());
}

void UIOpenStationPanel::InputStorageInteractableClick() const {
  if (auto* const place = FirstPlace()) place->Click();
}

void OpenStationManager::Attach(engine::Object* parent) {
  View().Attach(parent);
  _instance = _stations.Current;
}

void OpenStationManager::Listen() {
  if (_instance->StorageInput) _selection.Register({_instance->StorageInput});
  _selection.Listen(this, &OpenStationManager::Refresh);
  _selection.Filter(this, &OpenStationManager::MayPutIn);
  _selection.PutFilter(this, &OpenStationManager::MayTakeOut);
  View().ListenCells(
      *_instance, [this](int place, const auto& storage) { _selection.OnClick(place, *storage); },
      [this](int place, const auto& storage) { OnDrag(place, *storage); }, _dragItem);
  _nextWork = 0;
}

void OpenStationManager::Unlisten() {
  _selection.PutUnfilter(this);
  _selection.Unfilter(this);
  _selection.Unlisten(this, &OpenStationManager::Refresh);
  if (_instance->StorageInput) _selection.Unregister({_instance->StorageInput});
  View().Unlisten();
}

void OpenStationManager::Step() {
  if (engine::clock::Real() < _nextWork) return;
  _nextWork = engine::clock::Real() + 1;
  _instance->Refresh(core::TimeUtil::GetSecondsSince1601());
  Refresh();
}

void OpenStationManager::Refresh() {
  View().RefreshCells(Recipe());
  View().SetCanTake(std::ranges::any_of(_instance->StorageOutput->Cells(),
                                        [](const items::CellRef& cell) { return cell->Thing(); }));
}

void OpenStationManager::RefreshAll() {
  _selection.Refresh();
  _inventory.Refresh();
  Refresh();
}

void OpenStationManager::OnDrag(int place, const items::IStorage& storage) {
  if (!_selection.OnDrag(place, storage)) return;
  if (const items::Item* const put = storage.Cells()[place]->Thing())
    _statisticsInc.Fire(_instance->Name() + ".Input." + put->GetUid());
  RefreshAll();
}

bool OpenStationManager::Takes(const items::Item& item, int place) const {
  const StationRecipe* const recipe = Recipe();
  return recipe && place < static_cast<int>(recipe->Consume.size()) && recipe->Consume[place].Item == &item;
}

bool OpenStationManager::MayPutIn(const items::Cell* selected, int place, items::CellContainer& container) {
  if (container.Storage != _instance->StorageInput || !selected || !selected->Thing()) return true;
  const items::Cell& target = *container.Storage->Cells()[place];
  const bool isExchange = GivesBack() && target.Thing() != selected->Thing();
  return Takes(*selected->Thing(), place) && (isExchange || Fits(*selected, target));
}

/// What is taken out of the input needs a free cell or a stack with room.
bool OpenStationManager::MayTakeOut(const items::SelectionManager::PutFilterData& data) {
  if (data.ContainerFrom.Storage != _instance->StorageInput) return true;
  const items::Cell& moved = *data.ContainerFrom.Storage->Cells()[data.IndexFrom];
  return moved.Thing() && Fits(moved, *data.ContainerTo.Storage->Cells()[data.IndexTo]);
}

bool OpenStationManager::Take(items::Cell& cell) {
  const core::ThingType thing{cell.Thing()->GetUid()};
  if (!Backpack().IsEnoughSpace(thing, cell.Quantity())) return false;
  Backpack().Put(thing, cell.Quantity(), cell.Durability());
  cell.Reset();
  return true;
}

bool OpenStationManager::TakeProduct(items::Cell& cell) {
  const std::string thing = cell.Thing()->GetUid();
  const int quantity = cell.Quantity();
  if (!Take(cell)) return false;
  items::CountGathered(_statisticsAdd, thing, quantity);
  return true;
}

void OpenStationManager::TakeProducts() {
  bool isAll = true;
  for (const items::CellRef& cell : _instance->StorageOutput->Cells()) {
    if (cell->Thing()) isAll &= TakeProduct(*cell);
  }
  if (!isAll) View().ShowInventoryFull();
  _instance->StorageOutput->Fire();
  RefreshAll();
}

void OpenStationManager::WatchFilm(const std::string& place, std::function<void()> onWatched,
                                   const std::string& about) {
  _advertise.ShowVideo(
      place,
      [onWatched = std::move(onWatched)](store::AdvertiseShow::Result result) {
        if (result == store::AdvertiseShow::Result::Success) onWatched();
      },
      about);
}

}  // namespace game::stations
