#include "game/stations/StationUpgradableManager.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "game/windows/SpeedUpPopup.hpp"

namespace game::stations {

COMPONENT(UIStationUpgradablePanel)

void UIStationUpgradablePanel::Listen(const std::string& title, const OnSlot& onCollect, const OnSlot& onOpen,
                                      const OnSlot& onSpeedUp, const ui::Action& onBack,
                                      const ui::Action& onCook) {
  UIStationAbstractPanel::Listen(title);
  ListenTo(_resultDisplay, onBack, onCook);
  ListenTo(_progressDisplay, onOpen, onCollect, onSpeedUp, onOpen);
  _progressDisplay->SetDublonIcon(false);
}

void UIStationUpgradablePanel::SetRecipe(const StationRecipe& recipe, int seconds,
                                         const items::StackContainer& backpack,
                                         const std::vector<player::WindowView>& effects) {
  ui::SceneObjectHelpers::ShowEither(&_resultDisplay->Owner(), _choiseRecipe, true);
  _resultDisplay->SetTimer(core::TimeUtil::GetHMS(seconds));
  _resultDisplay->SetRecipe(recipe, backpack, effects);
}

void UIStationUpgradablePanel::ResetRecipe() {
  ui::SceneObjectHelpers::ShowEither(&_resultDisplay->Owner(), _choiseRecipe, false);
}

StationUpgradableManager::StationUpgradableManager() {
  engine::Bound<quests::QuestStepStart>().Listen(this, &StationUpgradableManager::OnQuestStart);
}

void StationUpgradableManager::OnQuestStart(const std::string& quest, int step) {
  const quests::Quest* const asking =
      _quests && !_stopTrainingManager.IsStop() ? _quests->Get(quest) : nullptr;
  _flashing = asking && !windows::AskedRecipe(*asking, step).empty();
}

void StationUpgradableManager::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _instance = _stationManager.Current;
  _production = ProductionOf(*_instance);
}

void StationUpgradableManager::Detach() {
  _production = nullptr;
  _view->Detach();
}

void StationUpgradableManager::Listen() {
  _questStationsHelper.OpenStation(_instance->Name());
  ListenUpgrade(*_instance);
  _recipeSelect.Leave(this, &StationUpgradableManager::SetRecipe);
  _recipeSelect.Listen(this, &StationUpgradableManager::SetRecipe);
  _view->Listen(
      _localization.Get("Station.Manufacture", _instance->Name()), [this](int place) { OnTake(place); },
      [this](int place) { OpenPlace(place, false); }, [this](int place) { OnSpeedUp(place); },
      [this] { DropRecipe(); }, [this] { OnCook(); });
  _view->FocusButton(_flashing);
  _production->Advance();
  RefreshPanel();
  RefreshSlots();
}

void StationUpgradableManager::Unlisten() {
  _recipeSelect.Leave(this, &StationUpgradableManager::SetRecipe);
  _view->Unlisten();
}

bool StationUpgradableManager::IsBusy() const {
  return _production->Find(CellState::Producing) >= 0 || _production->Find(CellState::Ready) >= 0;
}

bool StationUpgradableManager::IsMaxProduction() const {
  return _production->Find(CellState::Empty) < 0 && _production->Find(CellState::Locked) < 0;
}

int StationUpgradableManager::GetCost() const {
  const int open =
      Production::kPlaces - _production->Count(CellState::Locked) - _production->Count(CellState::Disabled);
  const std::vector<int>& costs = _instance->Type->SlotCosts;
  return open > 0 && open <= static_cast<int>(costs.size()) ? costs[open - 1] : 0;
}

std::string StationUpgradableManager::Counted(const std::string& item) const {
  if (_instance->Name() != "RainCatcher") return item;
  for (const StationRecipe& recipe : _instance->Type->Recipes)
    if (recipe.Product()->Thing.Is(item) && !recipe.Consume.empty()) return recipe.Consume.front().Thing.Uid;
  return item;
}

void StationUpgradableManager::SetRecipe(const StationRecipe& recipe) {
  _instance->Manufacture->Recipe = &recipe;
  RefreshPanel();
}

void StationUpgradableManager::RefreshPanel() {
  _shownLevel = _instance->GetLevel();
  const StationRecipe* const recipe = Chosen();
  if (!recipe) return _view->ResetRecipe();
  _view->SetRecipe(_questStationsHelper.GetFreeRecipe(_instance->Name(), *recipe).value_or(*recipe),
                   static_cast<int>(_instance->GetDuration(*recipe)),
                   *_playerBackpacksManager.GetLargeBackpack(),
                   _effectData.GetWindowView(recipe->Product()->Thing.Uid));
  if (IsBusy()) return;
  if (_instance->Name() == "Campfire" && recipe->Uid != "FishFried1")
    _questStationsHelper.ResetRecipe();
  else
    _questStationsHelper.OpenRecipe(recipe->Uid);
}

void StationUpgradableManager::RefreshSlots() {
  for (int place = 0; place < Production::kPlaces; ++place) RefreshSlot(place);
  _view->EnableHintEndSlots(HasHintEndSlots() && IsMaxProduction());
}

void StationUpgradableManager::RefreshSlot(int place) {
  const CellState state = _shownStates[place] = _production->State(place);
  UIBonfireProgressContainerDisplay& places = _view->Places();
  places.Activate(place, state != CellState::Disabled);
  if (state == CellState::Disabled) return;
  places.SetSlot(place, state);
  places.SetLesson(place, _questStationsHelper.IsFreeSpeedUp(_instance->Name()));
  if (state == CellState::Locked) {
    places.SetCostBuyCells(GetCost(), true);
    places.EnableHint(place, IsLesson());
  }
  const core::Ingredient product = _production->Product(place);
  if (!product.Item) return places.ResetItem(place);
  places.SetItem(place, product.Item, product.Amount, _localization.Get("Buttons.Take"));
  if (_instance->Kind() == StationKind::Sequence)
    places.SetStationNameForInteractable(place, _instance->Name());
  if (state != CellState::Queued)
    _questStationsHelper.RecipeProgress(product.Thing.Uid, state == CellState::Ready);
}

void StationUpgradableManager::Step() {
  BaseStationUpgradableManager::Step();
  if (_shownLevel != _instance->GetLevel()) RefreshPanel();
  _production->Advance();
  for (int place = 0; place < Production::kPlaces; ++place)
    if (_production->State(place) != _shownStates[place]) RefreshSlots();
  for (int place = 0; place < Production::kPlaces; ++place) {
    if (_production->State(place) == CellState::Producing)
      _view->Places().SetTimer(
          place, static_cast<int>(core::BaseTimeProvider::GetSecond(_production->Remaining(place))));
    _view->Places().SetBlink(place, _production->State(place) == CellState::Ready);
  }
  // A ripe plant is harvested without a window, so this one closes.
  if (_instance->Kind() == StationKind::Grower && _production->Find(CellState::Ready) >= 0) {
    _stationClose.Fire();
    _windows.Close<windows::CraftUpgradableManager>();
  }
}

/// The ingredients that the recipe takes out of the backpack, and that come back when it is cancelled.
std::vector<core::Ingredient> StationUpgradableManager::GetPrice(const StationRecipe& recipe) const {
  const bool isFree = std::ranges::count(_extraSettings.FreeCookSequenceStations, _instance->Name()) > 0;
  return isFree ? std::vector<core::Ingredient>() : recipe.Consume;
}

void StationUpgradableManager::OnCook() {
  const StationRecipe* const recipe = Chosen();
  if (!recipe || (IsLesson() && _production->State(0) != CellState::Empty)) return;
  if (IsMaxProduction())
    return ShowPopup(_production->Find(CellState::Ready) >= 0 ? "CanTakeItem" : "ItemInProgress");
  if (_production->Find(CellState::Empty) < 0) return OpenPlace(_production->Find(CellState::Locked), true);
  const auto free = _questStationsHelper.GetFreeRecipe(_instance->Name(), *recipe);
  _tryRemoveItems.Fire({.Ingredients = free ? free->Consume : GetPrice(*recipe),
                        .OnEnough = [=, this] { OnEnoughIngredients(*recipe); },
                        .Placement = "res_recipe_" + recipe->Uid,
                        .RecipeUid = recipe->Uid});
}

void StationUpgradableManager::OnEnoughIngredients(const StationRecipe& recipe) {
  // The window may have been closed, or the place taken, while the player was shopping.
  if (!_production || _production->Find(CellState::Empty) < 0) return;
  const std::string& product = recipe.Product()->Thing.Uid;
  if (_production->Find(CellState::Producing) < 0 && _processes.IsLimitProcesses())
    return _processes.ShowWithRepeat([&recipe, this] { OnEnoughIngredients(recipe); }, product);

  _containersProxy.RemoveItems(GetPrice(recipe), *_playerBackpacksManager.GetLargeBackpack(),
                               _instance->Name() + "." + recipe.Uid);
  _production->Start(recipe);
  CountStart(recipe);
  _processesManager.AddProcess(*_instance);
  RefreshPanel();
  RefreshSlots();
}

void StationUpgradableManager::OpenPlace(int place, bool thenCook) {
  OfferCell(place, GetCost(), [=, this] {
    if (!_production || _production->State(place) != CellState::Locked) return;
    _production->Open(place);
    RefreshSlots();
    if (thenCook) OnCook();
  });
}

void StationUpgradableManager::OnTake(int place) {
  if (_production->State(place) == CellState::Queued) return OnCancel(place);
  if (_production->State(place) != CellState::Ready) return;
  const core::Ingredient product = _production->Product(place);
  const std::string& item = product.Thing.Uid;
  bool isTaken = false;
  _addItem.Fire({.Items = {{item, product.Amount, product.Durability}},
                 .OnSpaceEnough = [&](bool isEnough) { isTaken = isEnough; },
                 .Placement = "Station." + _instance->Name()});
  if (!isTaken) return _view->Places().ShowInventoryFull(place);

  _production->Clear(place);
  _instance->StorageOutput->Fire();
  _playerManager.Save();
  _analytics.OnCraftResources(item);
  _view->Places().ShowHint(place, "+" + std::to_string(product.Amount), product.Item->Icon);
  CountTaken(product);
  RefreshSlots();
  RefreshPanel();
}

void StationUpgradableManager::OnTakeAll() {
  for (int place = 0; place < Production::kPlaces;) {
    const int ready = _production->Count(CellState::Ready);
    if (_production->State(place) == CellState::Ready) OnTake(place);
    place = _production->Count(CellState::Ready) < ready ? 0 : place + 1;  // products may have moved up
  }
}

void StationUpgradableManager::CountStart(const StationRecipe& recipe) {
  _questStationsHelper.Cook(_instance->Name(), Counted(recipe.Product()->Thing.Uid));
}

void StationUpgradableManager::CountTaken(const core::Ingredient& product) {
  const std::string& station = _instance->Name();
  _instance->OnCraft(product.Thing.Uid, product.Amount);
  if (station == "RainCatcher") _questStationsHelper.TakeReady(station, "Bottle");
  _questStationsHelper.TakeReady(station, Counted(product.Thing.Uid));
}

void StationUpgradableManager::OnCancel(int place) {
  const core::Ingredient queued = _production->Product(place);
  const std::string product = queued.Thing.Uid;
  const auto cancel = [=, this] {
    // The product may have had its turn while the question was open.
    if (!_production || _production->State(place) != CellState::Queued) return;
    if (!_production->Product(place).Thing.Is(product)) return;
    items::ItemsForAdd parts;
    const auto recipe = std::ranges::find_if(
        _instance->Type->Recipes, [&](const auto& each) { return each.Product()->Thing.Is(product); });
    if (recipe != _instance->Type->Recipes.end())
      for (const core::Ingredient& part : GetPrice(*recipe))
        parts.Items.push_back({part.Thing.Uid, part.Amount, part.Durability});
    _production->Clear(place);
    _addItem.Fire({.Items = AlreadyCounted(parts),
                   .Placement = "StationReturn." + _instance->Name(),
                   .IfNotEnoughPlaceThenSendToMail = true,
                   .NoMessageOnScreen = true});
    RefreshSlots();
    RefreshPanel();
  };
  _windows.Window<ui::YesNoPopupManager, ui::YesNoData>().Fire(
      {.Uid = "CancelProduction", .Icon = queued.Item->Icon, .OnYes = cancel, .OnNo = nullptr});
}

core::Ticks StationUpgradableManager::GetAllRemainingTime(int place) const {
  core::Ticks all = _production->Remaining(place);
  for (int each = 0; each < Production::kPlaces; ++each)
    if (_production->State(each) == CellState::Queued) all += _production->Remaining(each);
  return all;
}

int StationUpgradableManager::GetSpeedUpAllCost(int place) const {
  return core::Cost::GetInt(
      static_cast<float>(core::BaseTimeProvider::GetSecond(GetAllRemainingTime(place))));
}

void StationUpgradableManager::OnSpeedUp(int place) {
  const core::Ticks started = _production->StartTime(place), remaining = _production->Remaining(place);
  const int seconds = static_cast<int>(core::BaseTimeProvider::GetSecond(remaining));
  const std::string item = _production->Product(place).Thing.Uid, station = _instance->Name();
  const bool isFree = _questStationsHelper.IsFreeSpeedUp(station);
  const int price = isFree ? 0 : core::Cost::GetInt(static_cast<float>(seconds));
  int saved = 0;  // seconds that a film saves
  for (const StationRecipe& recipe : _instance->Type->Recipes)
    if (saved == 0 && recipe.Product()->Thing.Is(item)) saved = recipe.SpeedUpTime;

  const auto pay = [=, this] {
    _dublonSignals.DublonSubtract.Fire({.Value = price,
                                        .OnEnough = [=, this] { SpeedUp(place, started, remaining); },
                                        .Placement = station + "-speedup_craft_cell"});
    if (isFree) _questStationsHelper.FreeSpeedUpDone(station);
  };
  const auto watch = [=, this] {
    _advertise.ShowVideo(
        "speedup.station.craft",
        [=, this](store::AdvertiseShow::Result result) {
          if (result == store::AdvertiseShow::Result::Success)
            SpeedUp(place, started, core::BaseTimeProvider::GetTicks(std::int64_t{saved}));
        },
        item);
  };
  const bool hasQueue = _production->Find(CellState::Queued) >= 0;
  const bool isWithoutFilm = price == 0 || _instance->Kind() != StationKind::StationUpgradable;
  _windows.Window<windows::SpeedUpPopupManager, windows::SpeedUpData>().Fire(
      {.OnVideo = watch,
       .OnDublons = pay,
       .DublonsCost = price,
       .VideoSpeedUp = "- " + core::TimeUtil::GetHMS(std::min(saved, seconds)),
       .RemainingTime = static_cast<int>(core::BaseTimeProvider::GetSecond(GetAllRemainingTime(place))),
       .Description = hasQueue && price > 0 ? "Popups.SpeedUp.Queue" : "",
       .WindowType =
           isWithoutFilm ? windows::SpeedUpData::Type::WithoutVideo : windows::SpeedUpData::Type::CookSpeedUp,
       .StationName = station,
       .Recipe = item,
       .IsOver = [=, this] { return !IsMaking(place, started); }});
}

/// Whether the place still makes what began at `started`. That may have ended while the speed-up was offered.
bool StationUpgradableManager::IsMaking(int place, core::Ticks started) const {
  return _production && _production->State(place) == CellState::Producing &&
         _production->StartTime(place) == started;
}

void StationUpgradableManager::SpeedUp(int place, core::Ticks started, core::Ticks by) {
  if (!IsMaking(place, started)) return;
  _windows.Close<windows::SpeedUpPopupManager>();
  const std::string item = _production->Product(place).Thing.Uid;
  _production->SpeedUp(place, by);
  _statisticsInc.Fire(_instance->Name() + ".SpeedUp." + Counted(item));
  RefreshSlots();
}

bool SequenceStationPanelManager::IsLesson() const {
  return !core::Lessons::TutorialDone || *core::Lessons::TutorialStation == "Campfire";
}

void SequenceStationPanelManager::CountStart(const StationRecipe& recipe) {
  _questStationsHelper.Cook(_instance->Name(), recipe.Uid);
}

void StationUpgradableManager::DropRecipe() {
  _recipeReset.Fire();
  if (!IsBusy()) _statisticsInc.Fire("Station.ResetRecipe");
  _instance->Manufacture->Recipe = nullptr;
  RefreshPanel();
}

}  // namespace game::stations
