#include "game/stations/StationBonfireManager.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::stations {

COMPONENT(UIStationBonfirePanel)

void UIStationBonfirePanel::ListenPlaces(const OnSlot& onTake, const OnSlot& onOpen,
                                         const OnSlot& onSpeedUp) {
  ListenTo(_progressDisplay, onOpen, onTake, onSpeedUp, onOpen);
  _progressDisplay->SetDublonIcon(true);
}

void UIStationBonfirePanel::SetRecipe(const StationRecipe* recipe) {
  ui::SceneObjectHelpers::SetActive(_resultDisplay, recipe);
  ui::SceneObjectHelpers::SetActive(_duration, recipe);
  ui::SceneObjectHelpers::SetActive(_hint, !recipe);
  if (!recipe) return;
  _resultDisplay->SetRecipe(*recipe);
  _duration->SetText(core::TimeUtil::GetHMS(recipe->Duration()));
}

void StationBonfireManager::Attach(engine::Object* parent) {
  OpenStationManager::Attach(parent);
  _production = ProductionOf(*_instance);
}

void StationBonfireManager::Detach() {
  _production = nullptr;
  OpenStationManager::Detach();
}

void StationBonfireManager::Listen() {
  OpenStationManager::Listen();
  std::vector<const items::Item*> taken;
  for (const StationRecipe& recipe : _instance->Type->Recipes) taken.push_back(recipe.Consume.front().Item);
  _inventory.SetAvailableItems(taken);
  _view->Listen(_localization.Get("Station.Manufacture", _instance->Name()));
  _view->ListenPlaces([this](int place) { OnCollect(place); }, [this](int place) { OnFirstBuy(place); },
                      [this](int place) { OnSpeedUp(place); });
  _view->ListenDrop([this] {
    OnDrag(0, *_instance->StorageInput);
    if (Input().Thing()) _view->InputStorageInteractableClick();
  });
  _view->ListenRecipe([this] { OnBack(); }, [this] { OnCook(); });
  _production->Advance();
  for (int place = 0; place < Production::kPlaces; ++place) RefreshSlot(place);
  Refresh();
}

const StationRecipe* StationBonfireManager::RecipeOf(const items::Item* item) const {
  const auto& recipes = _instance->Type->Recipes;
  const auto recipe = std::ranges::find_if(
      recipes, [=](const StationRecipe& each) { return item && each.Consume.front().Item == item; });
  return recipe == recipes.end() ? nullptr : &*recipe;
}

void StationBonfireManager::Refresh() {
  OpenStationManager::Refresh();
  const StationRecipe* const recipe = RecipeOf(Input().Thing());
  _view->SetRecipe(recipe);
  _view->UpdateInteractable(*(recipe ? *recipe : _instance->Type->Recipes.front()).Consume.front().Item);
}

void StationBonfireManager::RefreshSlot(int place) {
  UIBonfireProgressContainerDisplay& places = _view->Places();
  const CellState state = _shown[place] = _production->State(place);
  places.Activate(place, state != CellState::Disabled);
  if (state == CellState::Disabled) return;
  places.SetSlot(place, state);
  places.SetCostBuyCells(0, true);
  const core::Ingredient product = _production->Product(place);
  product.Item ? places.SetItem(place, product.Item, product.Amount, _localization.Get("Buttons.Take"))
               : places.ResetItem(place);
}

void StationBonfireManager::Step() {
  if (!_production) return;
  _production->Advance();
  for (int place = 0; place < Production::kPlaces; ++place) {
    if (_production->State(place) != _shown[place]) RefreshSlot(place);
    const auto seconds = static_cast<int>(core::BaseTimeProvider::GetSecond(_production->Remaining(place)));
    _view->Places().SetBlink(place, _shown[place] == CellState::Ready);
    if (_shown[place] != CellState::Producing) continue;
    _view->Places().SetTimer(place, seconds);
    _view->Places().SetCostSpeedUp(place, core::Cost::GetInt(static_cast<float>(seconds)));
  }
}

void StationBonfireManager::OnCook() {
  const StationRecipe* const recipe = _production ? RecipeOf(Input().Thing()) : nullptr;
  if (!recipe || Input().Quantity() < recipe->Consume.front().Amount) return;
  if (_production->Find(CellState::Empty) < 0) {
    const char* const why = _production->Find(CellState::Locked) >= 0  ? "CanBuySlot"
                            : _production->Find(CellState::Ready) >= 0 ? "CanTakeItem"
                                                                       : "ItemInProgress";
    return _windows.Window<ui::AlertPopupManager, std::string>().Fire(why);
  }
  if (_production->Find(CellState::Producing) < 0 && _processesStarter.IsLimitProcesses())
    return _processesStarter.ShowWithRepeat([this] { OnCook(); }, "");
  Input().Remove(recipe->Consume.front().Amount);
  _production->Start(*recipe);
  _statisticsInc.Fire(_instance->Name() + ".Cook." + recipe->Product()->Thing.Uid);
  RefreshAll();
}

void StationBonfireManager::OnBack() {
  _instance->ReturnItemsToBackPack();
  RefreshAll();
}

void StationBonfireManager::OnCollect(int place) {
  const core::Ingredient product = _production->Product(place);
  if (!product.Item || _production->State(place) != CellState::Ready) return;
  _production->Clear(place);
  _addItem.Fire({.Items = {{product.Thing.Uid, product.Amount, product.Durability}},
                 .Placement = "Bonfire",
                 .IfNotEnoughPlaceThenSendToMail = true});
  _view->Places().ShowHint(place, "+" + std::to_string(product.Amount), product.Item->Icon);
  RefreshAll();
}

void StationBonfireManager::OnFirstBuy(int place) {
  const auto open = [=, this] {
    if (_production && _production->State(place) == CellState::Locked) _production->Open(place);
  };
  _windows.Window<ui::YesNoPopupManager, ui::YesNoData>().Fire(
      {.Uid = "ProductionSlot",
       .OnYes = [=, this] { WatchFilm("OpenFirstSlot", open, _instance->Name()); },
       .OnNo = nullptr});
}

void StationBonfireManager::OnSpeedUp(int place) {
  const core::Ticks started = _production->StartTime(place), left = _production->Remaining(place);
  const auto seconds = static_cast<float>(core::BaseTimeProvider::GetSecond(left));
  const auto speedUp = [=, this] {
    const bool isSame = _production && _production->State(place) == CellState::Producing &&
                        _production->StartTime(place) == started;
    if (isSame) _production->SpeedUp(place, left);
  };
  _dublonSignals.DublonSubtract.Fire({.Value = core::Cost::GetInt(seconds),
                                      .OnEnough = speedUp,
                                      .Placement = _instance->Name() + "-speedup_craft_cell"});
}

}  // namespace game::stations
