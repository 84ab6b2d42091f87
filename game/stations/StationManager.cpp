#include "game/stations/StationManager.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/hud/StationProgressManager.hpp"
#include "game/leaderboards/LeadersBoardStation.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/HealthRegenerationSettings.hpp"
#include "game/player/Interactions.hpp"
#include "game/player/PlayerStatus.hpp"
#include "game/stations/CatcherManager.hpp"
#include "game/stations/ChristmasManager.hpp"
#include "game/stations/CollectorManager.hpp"
#include "game/stations/ProcessesManager.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/SavedStationRepair.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/CraftingWindows.hpp"

namespace game::windows {
class LotteryBoxWindowManager;
}

namespace game::stations {
namespace {

template <class Test>
std::vector<StationInstance*> Filter(const std::vector<engine::Owned<StationInstance>>& stations, Test test) {
  std::vector<StationInstance*> found;
  for (const auto& station : stations)
    if (test(*station)) found.push_back(station.get());
  return found;
}

StationInstance* FirstOf(const std::vector<StationInstance*>& stations) {
  return stations.empty() ? nullptr : stations.front();
}

/// Whether a fish net or trap has a catch, or a planter a ripe plant. The player takes both without a window.
bool IsRipe(StationInstance* station) {
  if (station->Kind() == StationKind::Catcher) return station->GetRemainingTimeInSeconds(0) <= 0;
  return station->Kind() == StationKind::Grower && StationManager::IsStationGrowerFull(*station);
}

int CountIn(const StationInstance& station, const std::string& thing) {
  int count = 0;
  for (const auto& storage : station.Storages)
    for (const items::CellRef& cell : storage->Cells())
      if (cell->Contains(thing)) count += cell->Quantity();
  return count;
}

/// Whether the station's level is high enough for `item`: a product, or the empty vessel that is to be
/// filled.
bool CanMake(const StationInstance& station, const std::string& item) {
  const StationRecipe* recipe = station.GetRecipeOf({item});
  for (const StationRecipe& each : station.Type->Recipes)
    if (!recipe && !each.Consume.empty() && each.Consume.front().Thing.Is(item)) recipe = &each;
  return !recipe || station.GetLevel() + 1 >= recipe->Level;
}

bool HasRoom(StationInstance& station) {
  const std::unique_ptr<Production> production = ProductionOf(station);
  if (production) production->Advance();  // the saved state may be out of date
  return !production || production->Find(CellState::Empty) >= 0;
}

/// Whether the item is ready in the station and only has to be taken.
bool HasReady(StationInstance& station, const std::string& item) {
  const std::unique_ptr<Production> production = ProductionOf(station);
  if (production) production->Advance();
  return production && production->Has(item, true);
}

}  // namespace

StationManager::StationManager() : _distance(engine::Bound<const player::Station::Settings>().Distance) {
  _openStation.Listen(this, &StationManager::OnOpen);
  engine::Bound<core::Swimming>().Listen(this, &StationManager::OnSwimming);
  engine::Bound<core::SharkAttacked>().Listen(this, &StationManager::OnSharkAttacked);
  engine::Bound<core::Pause>().Listen(this, &StationManager::OnPause);
  engine::Bound<progression::SkillEffectChange>().Listen(this, &StationManager::OnSkill);
}

std::vector<StationInstance*> StationManager::FindStations(const std::string& type) const {
  return Filter(_stations, [&](const StationInstance& each) { return each.Name() == type; });
}

std::vector<StationInstance*> StationManager::FindInstancesByKind(StationKind kind) const {
  return Filter(_stations, [&](const StationInstance& each) { return each.Kind() == kind; });
}

std::pair<int, std::string> StationManager::FindInChests(const std::string& thing) const {
  std::pair<int, std::string> found;
  int most = 0;
  for (const StationInstance* const chest : FindInstancesByKind(StationKind::ChestExtendable)) {
    const int here = CountIn(*chest, thing);
    found.first += here;
    if (here <= most) continue;
    most = here;
    found.second = chest->Uid;
  }
  return found;
}

std::map<std::string, int> StationManager::CountInChests(const std::string& thing) const {
  std::map<std::string, int> found;
  for (const StationInstance* const chest : FindInstancesByKind(StationKind::ChestExtendable))
    if (const int here = CountIn(*chest, thing); here > 0) found[chest->Name()] += here;
  return found;
}

StationInstance* StationManager::FindInstance(const std::string& uid) const {
  return FirstOf(Filter(_stations, [&](const StationInstance& each) { return each.Uid == uid; }));
}

StationInstance* StationManager::FindStatusStorage(const std::string& type) const {
  return FirstOf(Filter(_stations, [&](const StationInstance& each) {
    return each.Name() == type && each.Kind() == StationKind::StatusStorage;
  }));
}

void StationManager::InitializeStation(UIStationComponent& component) {
  const Station* const type = _types.Find(component.Station);
  if (!type) return engine::LogError("there is no station called " + component.Station + "; it only stands");
  StationInstance& station = *_stations.emplace_back(_container.New<StationInstance>());
  station.Uid = component.Uid;
  station.Type = type;
  Load(station);
  if (station.Kind() == StationKind::Collector) _collectors.Create(station);
  if (station.Kind() == StationKind::Catcher) _catchers.Create(station, component.Owner());
  auto* const tree = component.Owner().Find<ChristmasTreeView>();
  if (tree && station.Kind() == StationKind::Christmas) tree->Watch(station);
  component.Disposed.Listen(this, &StationManager::OnRemoved);
  if (station.Kind() == StationKind::StatusStorage) RefreshStatus();
  if (core::SaveSwitches::SandboxEnabled) return;
  Mark(component, station);
  AddProcess(station);
}

void StationManager::Load(StationInstance& station) {
  const auto mail = [this](const std::vector<core::Ingredient>& things) {
    for (const core::Ingredient& left : things) _mail.PutMessage({left.Thing.Uid, left.Amount});
  };
  mail(_converter.Convert(*station.Type, station.Uid));
  for (items::Storage::Settings settings : station.Type->Containers) {
    settings.Uid += station.Uid;
    station.Storages.push_back(_factory.Container(settings));
    FitSize(*station.Storages.back(), settings);
  }
  for (const save::LongEntry& entry : station.Type->Entries)
    station.Data.push_back(_factory.Entry(entry.Key + station.Uid, entry));
  for (const save::StringEntry& entry : station.Type->StringEntries)
    station.StringData.push_back(_factory.StringEntry(entry.Key + station.Uid, entry));
  station.Begin();
  mail(RepairSavedStation(station));
  FitUpgrade(station);
}

/// Gives a saved storage the size that its table row has now. A resizable one never shrinks. Items from lost
/// cells come by mail.
void StationManager::FitSize(items::IStorage& storage, const items::Storage::Settings& settings) {
  for (int place = settings.Size; place < storage.Length() && !settings.Resizable; ++place)
    if (const items::Cell& cell = *storage.Cells()[place]; cell.Thing())
      _mail.PutMessage({cell.Thing()->GetUid(), cell.Quantity()});
  if (storage.Length() < settings.Size || !settings.Resizable) storage.Resize(settings.Size);
}

/// Shortens an upgrade that began in an older version of the game to the time that it takes now.
void StationManager::FitUpgrade(const StationInstance& station) {
  const auto timer = station.Find("ProcessCount");
  const auto step = static_cast<size_t>(std::max(station.GetLevel(), 0));
  if (!timer || timer->Value == 0 || step >= station.Type->Upgrades.size()) return;
  const int id = static_cast<int>(timer->Value);
  const core::GameTime* const time = _timers.GetTimer(id);
  if (!time) return;
  const float most =
      static_cast<float>(time->Seconds) / engine::clock::kTicksPerSecond;  // in case the clock was set back
  const float surplus =
      std::min(_timers.GetRemainingTime(id), most) - static_cast<float>(station.Type->Upgrades[step].Time);
  if (surplus > 0)
    _timers.AddTicks(id, -core::BaseTimeProvider::GetTicks(static_cast<std::int64_t>(surplus)));
}

void StationManager::InitMarker(engine::Object& object) {
  auto* const component = object.Find<UIStationComponent>();
  StationInstance* const station = component ? FindInstance(component->Uid) : nullptr;
  _markers.Delete(object);
  if (station) Mark(*component, *station);
}

void StationManager::Mark(UIStationComponent& component, StationInstance& station) {
  engine::Object& object = component.Owner();
  const bool isForBeginners = station.Name() == "LotteryBox" || station.Name() == "LeadersBoard";
  const hud::MarkData* const mark =
      _markers.AddStation({.Root = object,
                           .OnClick = [this, tapped = engine::Ref(component)] { Tap(*tapped); },
                           .Icon = station.Type->Icon,
                           .Distance = _distance,
                           .StationKind = station.Kind(),
                           .IsShowBeforeRadarQuestEnd = isForBeginners},
                          true, 1);
  if (!mark) return;
  const auto source = std::ranges::find_if(
      _progressSources, [&](const auto* each) { return each->StationKind() == station.Kind(); });
  if (source != _progressSources.end()) {
    (*source)->AddStation(object, station);
    _progress.AddUpdateDataStation(object, **source);
  } else {
    _progress.AddStation(
        object, station.Data,
        station.StorageOutput ? station.StorageOutput->Cells() : std::vector<items::CellRef>());
  }
  _markers.InitStation(object);
}

void StationManager::Tap(UIStationComponent& component) {
  const auto open = [this, tapped = engine::Ref(component)] {
    if (tapped) _openStation.Fire(*tapped);
  };
  if (component.Station == "CropPlot" || _useActivity->Value())
    open();
  else
    _arms->ShowPickUpAction(open);
}

void StationManager::AddProcess(StationInstance& station) {
  const auto main = station.Find("MainStatus");
  const bool isWorking = station.Kind() == StationKind::Sequence
                             ? main && main->Value == static_cast<int>(CellState::Producing)
                             : station.HasCells();
  if (isWorking) _processes.AddProcess(station);  // drops the station if it doesn't work
}

int StationManager::BonusOf(const StationInstance& storage) {
  const std::vector<StationUpgrade>& steps = storage.Type->Upgrades;
  const auto reached = std::min<size_t>(steps.size(), static_cast<size_t>(std::max(storage.GetLevel(), 0)));
  int bonus = 0;
  for (size_t step = 0; step < reached; ++step)
    if (!steps[step].Recipes.empty()) bonus += steps[step].Recipes.front().TimeCoef();
  return bonus;
}

void StationManager::RefreshStatus() {
  int canopy = -1;  // the best one counts, as an older dove may have several
  std::map<std::string, int> given = {{"Hunger", 0}, {"Thirst", 0}};
  for (const StationInstance* const storage : FindInstancesByKind(StationKind::StatusStorage)) {
    if (storage->Name() == "Canopy")
      canopy = std::max(canopy, storage->GetLevel());
    else
      given[storage->Name() == "FoodStorage" ? "Hunger" : "Thirst"] += BonusOf(*storage);
  }
  _container.Get<player::PlayerStatus>().Health.Regenerate =
      _container.Get<const player::HealthRegenerationSettings>().GetAmountRegeneration(canopy);
  for (const auto& [vital, bonus] : given) {
    const int more = bonus - std::exchange(_given[vital], bonus);
    if (more != 0) _characteristics.Change(vital, {.Type = player::EffectType::maxLimit, .Goal = more});
  }
}

void StationManager::OnSkill(progression::SkillEffectType skill) {
  if (skill == progression::SkillEffectType::IncUpgrade) RefreshStatus();
}

void StationManager::OnRemoved(UIStationComponent& component) {
  StationInstance* const station = FindInstance(component.Uid);
  if (!station) return;
  if (std::ranges::count(_open, station)) _onBackFull.Fire();  // a shark may destroy an open station
  _processes.RemoveProcess(*station);
  if (station->Kind() == StationKind::Collector) _collectors.Remove(*station);
  if (station->Kind() == StationKind::Catcher) _catchers.Remove(*station);
  _markers.Delete(component.Owner());
  _progress.Delete(component.Owner());
  const items::ItemsForAdd contents = station->GetContents();
  for (const auto& storage : station->Storages) {
    storage->Clear(true);
    _factory.RemoveContainer(storage->Uid());
  }
  for (const auto& entry : station->Data) _factory.TakeEntry(entry->Key + station->Uid);
  if (Current == station) Current = nullptr;
  const std::string placement = "Station." + station->Name();
  const bool isServing = station->Kind() == StationKind::StatusStorage;
  std::erase_if(_stations, [=](const auto& each) { return each.get() == station; });
  if (isServing) RefreshStatus();
  // In free building nothing comes back: all is free there, and the mailbox is that of the player's life.
  if (!contents.Items.empty() && !core::SaveSwitches::SandboxEnabled)
    _addItem.Fire({.Items = contents, .Placement = placement, .IfNotEnoughPlaceThenSendToMail = true});
}

bool StationManager::IsStationGrowerFull(StationInstance& station) {
  const std::unique_ptr<Production> production = ProductionOf(station);
  production->Advance();  // the saved state may be out of date
  return production->State(0) == CellState::Ready;
}

bool StationManager::MayOpen(const UIStationComponent& component) const {
  if (_isSwimming || construction::ReplaceSignals::IsReplace) return false;
  if (!_attackStart) return true;
  StationInstance* const station = FindInstance(component.Uid);
  return station && station->Kind() == StationKind::Grower && IsStationGrowerFull(*station);
}

void StationManager::Refuse() const {
  if (_isSwimming)
    _alertsShow.Fire("NotInWater");
  else if (_attackStart)
    _alertsShow.Fire("SharkFirst");
}

void StationManager::OnOpen(UIStationComponent& component) {
  if (!MayOpen(component)) return Refuse();
  _lessons.CheckAndExecute(component.Station, [this, uid = component.Uid] { OpenUid(uid); });
}

void StationManager::Open(const std::string& type, const std::string& item) {
  std::vector<StationInstance*> stations = FindStations(type);
  const auto ripe = std::ranges::find_if(stations, IsRipe);
  if (ripe != stations.end()) return LookAt(**ripe);
  const auto prefer = [&](auto test) { std::ranges::stable_partition(stations, test); };
  prefer([](StationInstance* station) { return HasRoom(*station); });
  prefer([&](StationInstance* station) { return CanMake(*station, item); });
  prefer([&](StationInstance* station) { return HasReady(*station, item); });
  StationInstance* const station = FirstOf(stations);
  if (station) station->Kind() == StationKind::Catcher ? LookAt(*station) : OpenInstance(*station, item);
}

void StationManager::LookAt(const StationInstance& station) {
  constexpr glm::vec3 kMiddle(0, 0.8f, 0);  // above the floor
  const auto standing = engine::World::FindAll<UIStationComponent>();
  const auto found = std::ranges::find(standing, station.Uid, &UIStationComponent::Uid);
  if (found == standing.end()) return;
  _onBackFull.Fire();
  _lookAt.Fire((*found)->Owner().Position() + kMiddle, 0.8f);
}

void StationManager::OpenUid(const std::string& uid) {
  StationInstance* const station = FindInstance(uid);
  if (!station) return;
  OpenInstance(*station, "");
  if (_arms) _arms->Disable();
}

void StationManager::OpenInstance(StationInstance& station, const std::string& item) {
  _statisticsInc.Fire("open.station." + std::string(engine::NameOf(station.Kind())));
  constexpr StationKind kWithoutWindow[] = {StationKind::None, StationKind::Chest, StationKind::Radar};
  if (std::ranges::count(kWithoutWindow, station.Kind())) return;
  if (station.Kind() == StationKind::ChestExtendable) _previousChest = station.Uid;
  Current = &station;
  if (station.Kind() == StationKind::Grower && IsStationGrowerFull(station)) return _harvest.Fire(station);
  if (station.Kind() == StationKind::Catcher) return _catchers.ClickMarker(station.Uid);
  OpenWindow(station, item);
  if (_windows.OpenWindows() <= 1) return;
  _open.push_back(&station);
  _screenState.Fire(core::ScreenState::Station);
}

void StationManager::OpenWindow(const StationInstance& station, const std::string& item) {
  const StationKind kind = station.Kind();
  const std::string panel(engine::NameOf(kind));
  if (kind == StationKind::Grower) return ShowUpgradable(item);
  if (kind == StationKind::LotteryBox) return _windows.Window<windows::LotteryBoxWindowManager>().Fire();
  if (kind == StationKind::LeadersBoard) return _leadersBoard.OpenWindow();
  if (kind != StationKind::StationUpgradable && kind != StationKind::Sequence)
    return _windows.Window<windows::BackpackManager, std::string>().Fire(panel);
  _windows.Window<windows::CraftUpgradableManager, windows::CraftUpgradableData>().Fire({panel, item});
}

void StationManager::ShowUpgradable(const std::string& item) {
  _windows.Window<windows::CraftUpgradableManager, windows::CraftUpgradableData>().Fire(
      {"StationUpgradable", item});
}

void StationManager::SetStatusStorage(const std::string& type) {
  if (StationInstance* const station = FindStatusStorage(type)) Current = station;
}

void StationManager::OpenPrevChest() {
  if (StationInstance* const chest = FindInstance(_previousChest)) Current = chest;
}

/// Delays all productions by the time that the shark's attack took.
void StationManager::OnSharkAttacked(bool isAttacked) {
  const double now = engine::clock::Game();
  const auto start = std::exchange(_attackStart, isAttacked ? std::optional(now) : std::nullopt);
  if (isAttacked || !start) return;
  const auto missed = static_cast<core::Ticks>((now - *start) * engine::clock::kTicksPerSecond);
  for (const auto& station : _stations) station->AddTime(missed);
}

void StationManager::OnPause(bool isPause) {
  if (!isPause && !std::exchange(_open, {}).empty()) _screenState.Fire(core::ScreenState::None);
}

std::vector<StationWithTime> StationManager::GetStationTimes() const {
  std::vector<StationWithTime> times;
  for (const auto& station : _stations) {
    if (station->Kind() == StationKind::Catcher) continue;
    StationWithTime last{station->Name()};
    for (int place = 0; place < station->GetAmountCells(); ++place) {
      const std::int64_t seconds = station->GetRemainingTimeInSeconds(place);
      if (seconds > last.Seconds)
        last = {station->Name(), static_cast<int>(seconds), station->GetItemInOutput(place)};
    }
    if (last.Seconds > 0) times.push_back(last);
  }
  return times;
}

std::vector<StationWithTime> StationManager::GetStationUpgradeTimes() const {
  std::vector<StationWithTime> times;
  for (const auto& station : _stations) {
    const auto timer = station->Find("ProcessCount");
    const int seconds = timer ? _timers.GetRemainingTimeInInteger(static_cast<int>(timer->Value)) : 0;
    if (seconds > 0) times.push_back({station->Name(), seconds});
  }
  return times;
}

}  // namespace game::stations
