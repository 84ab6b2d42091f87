#include "game/stations/ManufactureManager.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::stations {

namespace {

/// Seconds as a text such as "45", "2:05" or "75:00", without hours.
std::string Format(int seconds) {
  return seconds < 60 ? std::to_string(seconds) : engine::Format("{0}:{1:D2}", seconds / 60, seconds % 60);
}

}  // namespace

COMPONENT(UIManufacturePanel)

void UIManufacturePanel::OpenRecipiesPanel(const std::vector<StationRecipe>& recipes,
                                           const std::vector<items::CellRef>& things,
                                           const std::function<void(int)>& onSelect) {
  ui::SceneObjectHelpers::ShowEither(_recipiesPanel, _stationPanel, true);
  if (_stationRecipies.empty()) _stationRecipies.push_back(_recieptIcon);
  while (_stationRecipies.size() < recipes.size())
    _stationRecipies.emplace_back(
        engine::Instantiate(*_scene, _recieptIcon->Owner(), _recieptIcon->Owner().Parent())
            .Find<items::UIRecipieCell>());
  for (size_t index = 0; index < _stationRecipies.size(); ++index) {
    items::UIRecipieCell& cell = *_stationRecipies[index];
    cell.Owner().SetActive(index < recipes.size());
    if (index >= recipes.size()) continue;
    cell.Set(recipes[index], recipes[index].CanCreate(things));
    cell.InteractableComponent()->SetComponentUid("Recipe" + recipes[index].Product()->Thing.Uid);
    cell.Listen([=] { onSelect(static_cast<int>(index)); });
  }
}

void UIManufacturePanel::OpenCraftWindow() {
  ui::SceneObjectHelpers::ShowEither(_recipiesPanel, _stationPanel, false);
}

void UIManufacturePanel::Set(const std::string& time, float left) {
  _timer->SetText(time);
  _progress->SetValue(left);
  ui::SceneObjectHelpers::ShowEither(_working, _idle, !time.empty());
}

void ManufactureManager::Listen() {
  OpenStationManager::Listen();
  _view->Listen(
      _localization.Get("Station.Manufacture", _instance->Name()),
      [this] {
        TakeProducts();
        _statisticsInc.Fire("interface.backpack.collectall");
      },
      [this] { OnSpeedUp(); });
  _view->ListenRecipes([this] { OnRecipes(); });
  Recipe() && _instance->State() != StoragesState::Empty ? _view->OpenCraftWindow() : ShowRecipes();
  Step();
}

/// The station isn't updated while the player chooses a recipe.
void ManufactureManager::Step() {
  if (!_view->RecipieWindowOpen()) OpenStationManager::Step();
}

void ManufactureManager::Refresh() {
  OpenStationManager::Refresh();
  if (_view->RecipieWindowOpen()) ShowRecipes();  // the backpack may have changed
  const IManufacture& works = *_instance->Manufacture;
  const bool isWorking = works.CalculateSteps() > 0;
  _view->Set(isWorking ? Format(static_cast<int>(works.RemainingSeconds())) : "",
             isWorking ? 1 - works.Percentage() : 0);
  _view->ShowButtonSpeedUp(isWorking && _advertise.IsVideoReady() && core::Lessons::TutorialDone);
}

void ManufactureManager::Alert(const std::string& key) const {
  _windows.Window<ui::AlertPopupManager, std::string>().Fire(key);
}

void ManufactureManager::ShowRecipes() {
  _view->OpenRecipiesPanel(_instance->Type->Recipes, Backpack().Storage->Cells(),
                           [this](int index) { OnRecieptSelect(index); });
}

void ManufactureManager::OnRecipes() {
  const auto isFilled = [](const items::CellRef& cell) { return cell->Thing(); };
  if (std::ranges::any_of(_instance->StorageOutput->Cells(), isFilled)) return Alert("IsCooking");
  if (!DropInputContainer()) return Alert("FullInventory");
  ShowRecipes();
}

bool ManufactureManager::DropInputContainer() {
  bool isAll = true;
  for (const items::CellRef& cell : _instance->StorageInput->Cells())
    isAll = isAll && (!cell->Thing() || Take(*cell));
  _instance->StorageInput->Fire();
  RefreshAll();
  return isAll;
}

void ManufactureManager::OnRecieptSelect(int index) {
  _instance->SetRecipe(index);
  _instance->Manufacture->Reset();
  _view->OpenCraftWindow();
  Refresh();
}

/// A film finishes the current run.
void ManufactureManager::OnSpeedUp() {
  if (!_instance->Manufacture->RecipeIsActual()) return;
  WatchFilm("craft", [this] {
    if (!_instance) return;
    _instance->Execute(static_cast<int>(_instance->Manufacture->RemainingSeconds()));
    _analytics.Event("station.boost", {{"name", _instance->Name()}});
    Refresh();
  });
}

}  // namespace game::stations
