#include "game/stations/StationInstance.hpp"

#include <algorithm>

#include "engine/base/Text.hpp"
#include "game/stations/ProcessesManager.hpp"
#include "game/stations/Production.hpp"

namespace game::stations {
namespace {

using core::BaseTimeProvider;
using items::CellRef;

constexpr core::Ticks kPrizePeriod = 180 * engine::clock::kTicksPerSecond;  // a lucky box's default wait

bool IsOneOf(StationKind kind, std::initializer_list<StationKind> kinds) {
  return std::ranges::find(kinds, kind) != kinds.end();
}

items::ItemsForAdd ForAdd(const std::vector<core::Ingredient>& ingredients) {
  items::ItemsForAdd things;
  for (const core::Ingredient& each : ingredients)
    things.Items.push_back({each.Thing.Uid, std::max(1, each.Amount), each.Durability});
  return things;
}

void Append(items::ItemsForAdd& contents, const items::ItemsForAdd& more) {
  contents.Items.insert(contents.Items.end(), more.Items.begin(), more.Items.end());
}

}  // namespace

void StationInstance::Begin() {
  const auto storage = [this](size_t index) { return index < Storages.size() ? Storages[index] : nullptr; };
  if (IsOneOf(Kind(), {StationKind::Chest, StationKind::ChestExtendable})) StorageInput = storage(0);
  if (IsOneOf(Kind(), {StationKind::Collector, StationKind::Catcher, StationKind::Fabric}))
    StorageOutput = storage(0);
  if (IsOneOf(Kind(), {StationKind::Sequence, StationKind::Manufacture, StationKind::Christmas}) ||
      HasCells()) {
    StorageInput = storage(0);
    StorageOutput = storage(1);
    Manufacture = std::make_unique<stations::Manufacture>(
        Name(), _analytics, [this](const std::string& item, int amount) { OnCraft(item, amount); });
  }
  if (Kind() == StationKind::Fabric) Manufacture = std::make_unique<Fabric>(Name(), _analytics);
  if (const Entry duration = Kind() == StationKind::LotteryBox ? Find("Duration") : nullptr;
      duration && !duration->Value)
    duration->Value = kPrizePeriod;
  if (!Manufacture) return;

  if (StorageInput) Manufacture->Input = StorageInput->Cells();
  if (StorageOutput) Manufacture->Output = StorageOutput->Cells();
  Manufacture->Progress = Find("Progress");
  const bool isByRecipe =
      (HasCells() && Kind() != StationKind::StationBonfire) || Kind() == StationKind::Sequence;
  if (isByRecipe && StorageInput && StorageInput->Length() > 0)
    StorageInput->Cells().front()->SetStackSize(1);
  if (StorageInput)
    StorageInput->Listen(
        this, Kind() == StationKind::Manufacture ? &StationInstance::OnPutItem : &StationInstance::CheckFill);
  if (StorageOutput) StorageOutput->Listen(this, &StationInstance::CheckFill);
  if (!IsOneOf(Kind(), {StationKind::Manufacture, StationKind::Christmas, StationKind::Fabric})) return;
  CheckFill();
  RestoreRecipe();
}

StationInstance::Entry StationInstance::Find(const std::string& key) const {
  const auto entry = std::ranges::find_if(Data, [&](const Entry& each) { return each->Key == key; });
  return entry == Data.end() ? nullptr : *entry;
}

std::vector<StationInstance::Entry> StationInstance::FindAll(const std::string& part) const {
  std::vector<Entry> found;
  for (const Entry& entry : Data)
    if (engine::Contains(entry->Key, part)) found.push_back(entry);
  return found;
}

int StationInstance::GetLevel() const {
  const Entry level = Find("Level");
  return level ? static_cast<int>(level->Value) : 0;
}

int StationInstance::GetBonus(const StationRecipe& recipe, int level) const {
  // The highest reached level that names the recipe counts.
  for (int step = std::min<int>(level, Type->Upgrades.size()) - 1; step >= 0; --step)
    for (const UpgradeRecipe& upgrade : Type->Upgrades[step].Recipes)
      if (upgrade.Recipe == recipe.Uid) return upgrade.TimeCoef();
  return 0;
}

float StationInstance::GetDuration(const StationRecipe& recipe) const {
  return static_cast<float>(recipe.Duration()) * (1 - static_cast<float>(GetBonus(recipe)) / 100);
}

std::int64_t StationInstance::GetRemainingTimeInSeconds(int place) const {
  const std::vector<Entry> starts = FindAll("Timestamp"), lengths = FindAll("Duration");
  const size_t index = static_cast<size_t>(place);
  if (index >= starts.size() || index >= lengths.size()) return -1;
  return BaseTimeProvider::GetSecond(starts[index]->Value + lengths[index]->Value - engine::clock::Local());
}

std::string StationInstance::GetItemInOutput(int cell) const {
  if (!StorageOutput || cell < 0 || cell >= StorageOutput->Length()) return "";
  const items::Item* item = StorageOutput->Cells()[cell]->Thing();
  return item ? item->GetUid() : "";
}

void StationInstance::AddTime(core::Ticks span) {
  const bool countsSeconds = Kind() == StationKind::Manufacture || Kind() == StationKind::Fabric;
  for (const Entry& entry : FindAll("Timestamp")) {
    if (entry->Value == 0) continue;  // nothing has begun
    entry->Value += countsSeconds && entry->Key == "Timestamp" ? BaseTimeProvider::GetSecond(span) : span;
  }
}

const StationRecipe* StationInstance::GetRecipeOf(const core::ThingType& product) const {
  const auto recipe = std::ranges::find_if(
      Type->Recipes, [&](const StationRecipe& each) { return each.Product()->Thing == product; });
  return recipe == Type->Recipes.end() ? nullptr : &*recipe;
}

bool StationInstance::HasCells() const {
  return IsOneOf(Kind(), {StationKind::StationBonfire, StationKind::StationUpgradable, StationKind::Grower});
}

/// Whether the product in this output cell belongs to the player yet. False for stations whose `Production`
/// keeps its products in these cells.
bool StationInstance::IsEarned(int place) const {
  if (Kind() == StationKind::Catcher) return GetRemainingTimeInSeconds(place) <= 0;
  if (Kind() == StationKind::Christmas) return place == 0 || IsFilmSeen(place);
  return !HasCells();
}

items::ItemsForAdd StationInstance::GetContents() {
  items::ItemsForAdd contents;
  for (const auto& storage : Storages)
    for (int place = 0; place < storage->Length(); ++place) {
      const items::Cell& cell = *storage->Cells()[place];
      if (!cell.Thing()) continue;
      if (storage != StorageOutput)
        Append(contents, AlreadyCounted(items::ItemsForAdd(cell)));
      else if (IsEarned(place))
        contents.Put(cell);
    }
  if (const Entry dublons = Find("Dublons"); dublons && dublons->Value > 0 && IsFilmSeen(0))
    contents.Items.push_back({"Dublon", static_cast<int>(dublons->Value)});
  const std::unique_ptr<Production> production = ProductionOf(*this);
  if (!production) return contents;
  production->Advance();
  for (int place = 0; place < Production::kPlaces; ++place) {
    const core::Ingredient product = production->Product(place);
    if (!product.Item) continue;
    const CellState state = production->State(place);
    const bool isUnderWay = state == CellState::Producing || state == CellState::Queued;
    const StationRecipe* const recipe = isUnderWay ? GetRecipeOf(product.Thing) : nullptr;
    Append(contents, recipe ? AlreadyCounted(ForAdd(recipe->Consume)) : ForAdd({product}));
  }
  return contents;
}

void StationInstance::CheckFill() {
  if (!IsOneOf(Kind(), {StationKind::Manufacture, StationKind::Christmas, StationKind::Fabric,
                        StationKind::Collector}))
    return;
  const auto isFilled = [](const std::shared_ptr<items::IStorage>& storage) {
    return storage &&
           std::ranges::any_of(storage->Cells(), [](const CellRef& cell) { return !cell->IsEmpty(); });
  };
  const StoragesState state =
      isFilled(StorageInput) || isFilled(StorageOutput) ? StoragesState::FilledOut : StoragesState::Empty;
  if (std::exchange(_state, state) != state) OnStoragesState.Fire(state);
}

void StationInstance::SetRecipe(int index) {
  if (const Entry recipe = Find("Recipie")) recipe->Value = index;
  if (Manufacture && index >= 0 && index < static_cast<int>(Type->Recipes.size()))
    Manufacture->Recipe = &Type->Recipes[index];
}

/// Stations that save no recipe use their first. Others take up the saved one, unless they are empty: then
/// the player chooses anew.
void StationInstance::RestoreRecipe() {
  const Entry recipe = Find("Recipie");
  if (!recipe)
    SetRecipe(0);
  else if (_state == StoragesState::FilledOut)
    SetRecipe(static_cast<int>(recipe->Value));
}

/// When something is put into an empty station while no place is free for one more working station, gives the
/// things back and offers to buy a place.
void StationInstance::OnPutItem() {
  const auto& cells = StorageInput->Cells();
  const bool isPut = std::ranges::any_of(cells, [](const CellRef& cell) { return cell->Thing(); });
  const bool isBegun = isPut && _state != StoragesState::FilledOut;
  if (!isBegun || !_processes || !_processes->IsLimitProcesses()) return CheckFill();
  std::vector<core::Ingredient> things;
  for (const CellRef& cell : cells)
    things.push_back({{cell->Thing() ? cell->Thing()->GetUid() : ""},
                      cell->Thing(),
                      cell->Quantity(),
                      cell->Durability()});
  ReturnItemsToBackPack();
  _processes->ShowWithRepeat([=, this] { PutBack(things); }, "");
}

/// Puts each thing back into its cell, after the player has bought a place.
void StationInstance::PutBack(const std::vector<core::Ingredient>& things) {
  std::vector<core::Ingredient> needed;
  std::ranges::copy_if(things, std::back_inserter(needed), [](const auto& thing) { return thing.Item; });
  const auto put = [=, this] {
    for (size_t place = 0; place < things.size(); ++place) {
      const core::Ingredient& thing = things[place];
      if (!thing.Item) continue;
      _removeItem->Fire(thing.Thing.Uid, thing.Amount, Name());
      StorageInput->Cells()[place]->Set(thing.Item, thing.Amount, thing.Durability);
    }
    StorageInput->Fire();
  };
  if (_tryRemoveItems) _tryRemoveItems->Fire({.Ingredients = needed, .OnEnough = put});
}

void StationInstance::ReturnItemsToBackPack() {
  for (const CellRef& cell : StorageInput->Cells()) {
    if (!cell->Thing()) continue;
    const items::ItemsForAdd returned = AlreadyCounted(items::ItemsForAdd(*cell));
    cell->Reset();
    if (_addItem) _addItem->Fire({.Items = returned, .IfNotEnoughPlaceThenSendToMail = true});
  }
}

void StationInstance::OnCraft(const std::string& item, int amount) {
  if (!_statisticsAdd) return;
  for (const char* const key : {"craft.item.", "achi.craft."}) _statisticsAdd->Fire(key + item, amount);
}

void StationInstance::Refresh(std::int64_t now) {
  const Entry last = Find("Timestamp");
  if (!last || !Manufacture) return;
  if (last->Value == 0) last->Value = now;
  if (Manufacture->RecipeIsActual()) {
    if (!std::exchange(_hasStarted, true) && _statisticsAdd)
      _statisticsAdd->Fire(Name() + ".Start." + Manufacture->Recipe->Product()->Thing.Uid, 1);
  } else if (Manufacture->Recipe) {
    _hasStarted = false;
    Manufacture->Reset();
  }
  Execute(static_cast<int>(std::clamp<std::int64_t>(now - last->Value, 0, INT32_MAX)));
  last->Value = now;
}

void StationInstance::Execute(int seconds) {
  if (Manufacture && Manufacture->RecipeIsActual()) Manufacture->Execute(seconds);
}

}  // namespace game::stations
