#include "game/stations/CollectorManager.hpp"

#include <algorithm>

#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"
#include "game/items/Containers.hpp"
#include "game/save/SaveSignals.hpp"

namespace game::stations {
namespace {

constexpr double kBetweenLooks = 0.5;

core::Ticks ToTicks(float seconds) {
  return static_cast<core::Ticks>(
      engine::Round(seconds * static_cast<float>(engine::clock::kTicksPerSecond)));
}

}  // namespace

CollectorManager::CollectorManager() : _data(_dataService.GetObject(SAVE_KEY, DataSave())) {
  engine::Bound<core::CollectItems>().Listen(this, &CollectorManager::OnCollect);
  engine::Bound<save::BeforeGameSave>().Listen(this, &CollectorManager::Store);
}

void CollectorManager::Store() { _dataService.SetObject(SAVE_KEY, _data); }

void CollectorManager::Save() {
  Store();
  _dataService.Save(false);
}

StationInstance* CollectorManager::Find(const std::string& uid) const {
  const auto found = std::ranges::find(_stations, uid, &StationInstance::Uid);
  return found == _stations.end() ? nullptr : *found;
}

auto CollectorManager::FindData(const std::string& uid) const -> const CollectorManufactureData* {
  const auto found = std::ranges::find(_data.Data, uid, &CollectorManufactureData::Uid);
  return found == _data.Data.end() ? nullptr : &*found;
}
auto CollectorManager::FindData(const std::string& uid) -> CollectorManufactureData* {
  return const_cast<CollectorManufactureData*>(std::as_const(*this).FindData(uid));
}

void CollectorManager::Create(StationInstance& station) {
  if (Find(station.Uid)) return;
  _stations.push_back(&station);
  for (const items::CellRef& cell : station.StorageOutput->Cells()) cell->SetBlocked(false);
  const core::Ticks now = engine::clock::Local();
  CollectorManufactureData* const known = FindData(station.Uid);
  if (known && known->StartTime <= now) return;
  if (known)
    known->StartTime = now;  // the clock was set back
  else
    _data.Data.push_back({station.Uid, now});
  Save();
}

void CollectorManager::Remove(const StationInstance& station) {
  std::erase(_stations, &station);
  std::erase_if(_data.Data, [&](const CollectorManufactureData& data) { return data.Uid == station.Uid; });
  Save();
}

void CollectorManager::Tick() {
  if (_stations.empty() || _nextLook > engine::clock::Game()) return;
  _nextLook = engine::clock::Game() + kBetweenLooks;
  for (StationInstance* const station : _stations) {
    if (CollectorManufactureData* const data = FindData(station->Uid)) CheckCollector(*data);
    SetTimeStamp(*station);
  }
}

/// Adds the items gathered since `StartTime`, and then starts anew. The time left over is lost, and so is
/// time while the net is full.
void CollectorManager::CheckCollector(CollectorManufactureData& data) {
  if (IsCollectorFull(data.Uid)) {
    data.StartTime = engine::clock::Local();
    return;
  }
  if (core::ClampToNow(data.StartTime)) Save();
  const float each = GetSecondReadyResource(data.Uid), elapsed = static_cast<float>(GetTimeToNext(data.Uid));
  if (each > elapsed) return;
  AddItem(data.Uid, static_cast<int>(std::min(elapsed / each, 1e6f)));
  data.StartTime = engine::clock::Local();
  Save();
}

int CollectorManager::GetSizeLevel(const std::string& uid) const {
  const StationInstance* const station = Find(uid);
  const auto level = station ? station->Find("UnblockLevel") : nullptr;
  if (!level) return 1;
  const auto highest = static_cast<std::int64_t>(_settings.CollectorCountCost.size()) + 1;
  level->Value = std::clamp<std::int64_t>(level->Value, 1, highest);
  return static_cast<int>(level->Value);
}

int CollectorManager::GetSizeCollector(const std::string& uid) const {
  const int level = GetSizeLevel(uid);
  return level < 2 ? _settings.CollectorMaxResources : _settings.CollectorCountCost[level - 2].Size;
}

float CollectorManager::GetSecondReadyResource(const std::string& uid) const {
  const float seconds = _settings.CollectorMinutesReadyResource * 60;
  const StationInstance* const station = Find(uid);
  const auto level = station ? station->Find("Level") : nullptr;
  const auto& upgrades = station ? station->Type->Upgrades : std::vector<StationUpgrade>();
  if (!level || level->Value < 1 || upgrades.empty()) return std::max(seconds, 1.f);
  const auto& faster = upgrades[std::min<size_t>(level->Value, upgrades.size()) - 1].Recipes;
  const int percent = faster.empty() ? 0 : faster.front().TimeCoef();
  return std::max(seconds * (1 - static_cast<float>(percent) / 100), 1.f);
}

int CollectorManager::GetQuantityItemsInCollector(const std::string& uid) const {
  const StationInstance* const station = Find(uid);
  if (!station) return 0;
  int sum = 0;
  for (const items::CellRef& cell : station->StorageOutput->Cells()) sum += cell->Quantity();
  return sum;
}

int CollectorManager::GetTimeLevel(const std::string& uid) const {
  const StationInstance* const station = Find(uid);
  const auto level = station ? station->Find("Level") : nullptr;
  return level ? static_cast<int>(level->Value) : 1;
}

std::shared_ptr<items::IStorage> CollectorManager::GetStorage(const std::string& uid) const {
  const StationInstance* const station = Find(uid);
  return station ? station->StorageOutput : nullptr;
}

std::string CollectorManager::GetDropContainerUid(const std::string& uid) const {
  const StationInstance* const station = Find(uid);
  return station ? station->Name() : "";
}

std::string CollectorManager::RandomItem(const std::string& table) const {
  const auto drawn = _dropContainers.GetRandomPizeFromContainer(table);
  return drawn ? drawn->Item : "";
}

int CollectorManager::GetRoom(const std::string& uid) const {
  return GetSizeCollector(uid) - GetQuantityItemsInCollector(uid);
}

bool CollectorManager::IsCollectorFull(const std::string& uid) const { return GetRoom(uid) < 1; }

bool CollectorManager::IsCollectorAlmostFull(const std::string& uid) const {
  constexpr int kSoon = 21;
  return GetRemainingTimeToNext(uid) < kSoon && GetRoom(uid) == 1;
}

int CollectorManager::GetTimeToNext(const std::string& uid) const {
  const CollectorManufactureData* const data = FindData(uid);
  if (!data) return 0;
  const auto seconds = core::BaseTimeProvider::GetSecond(engine::clock::Local() - data->StartTime);
  return static_cast<int>(std::min<std::int64_t>(seconds, INT32_MAX));
}

int CollectorManager::GetRemainingTimeToNext(const std::string& uid) const {
  return static_cast<int>(engine::Round(GetSecondReadyResource(uid))) - GetTimeToNext(uid);
}

float CollectorManager::GetRemainingTime(const std::string& uid) const {
  return GetSecondReadyResource(uid) * static_cast<float>(GetRoom(uid)) -
         static_cast<float>(GetTimeToNext(uid));
}

void CollectorManager::RestartTimeForFull(const std::string& uid) {
  CollectorManufactureData* const data = FindData(uid);
  if (!data || !IsCollectorFull(uid)) return;
  data->StartTime = engine::clock::Local();
  Save();
}

void CollectorManager::AddIfHaveSize(const std::string& uid, int count) {
  if (count < GetRoom(uid)) AddItem(uid, count);
}

void CollectorManager::AddItem(const std::string& uid, int count) {
  StationInstance* const station = Find(uid);
  if (!station) return;
  for (int left = std::min(count, GetRoom(uid)); left > 0 && AddOne(*station); --left) {
  }
}

bool CollectorManager::HasRoomFor(const std::string& uid, const std::map<std::string, int>& things) const {
  const StationInstance* const station = Find(uid);
  int sum = 0;
  for (const auto& [thing, count] : things) sum += count;
  return station && sum <= GetRoom(uid) &&
         items::StackContainer(_items, station->StorageOutput).IsEnoughSpace(things);
}

void CollectorManager::OnCollect(std::string uid, const items::Item& item, int count) {
  if (const StationInstance* const station = Find(uid))
    items::StackContainer(_items, station->StorageOutput).Put(core::ThingType{item.GetUid()}, count);
}

/// Adds a random item to a random cell. False when nothing that is drawn fits.
bool CollectorManager::AddOne(StationInstance& station) {
  constexpr int kTries = 50;
  for (int tries = 0; tries < kTries; ++tries) {
    const std::string drawn = RandomItem(station.Name());
    if (drawn.empty()) return false;
    const items::Item* const item = _items.Get(core::ThingType{drawn});
    std::vector<items::Cell*> fitting;
    for (const items::CellRef& cell : station.StorageOutput->Cells())
      if (cell->IsEmpty() || (cell->Thing() == item && cell->Quantity() < item->StackSize))
        fitting.push_back(cell.get());
    if (!item || fitting.empty()) continue;
    engine::Chance().Any(fitting)->Put(*item, 1);
    return true;
  }
  return false;
}

/// Stores for the station's mark how long it takes to fill the net, and how much of that is left.
void CollectorManager::SetTimeStamp(StationInstance& station) const {
  const auto whole = station.Find("Timestamp"), left = station.Find("Duration");
  if (!whole || !left) return;
  whole->Value =
      ToTicks(GetSecondReadyResource(station.Uid) * static_cast<float>(GetSizeCollector(station.Uid)));
  left->Value = ToTicks(GetRemainingTime(station.Uid));
}

std::vector<StationWithTime> CollectorManager::GetPushInfo() const {
  std::vector<StationWithTime> times;
  for (const StationInstance* const station : _stations)
    if (!IsCollectorFull(station->Uid))
      times.push_back({station->Name(), static_cast<int>(engine::Round(GetRemainingTime(station->Uid)))});
  return times;
}

}  // namespace game::stations
