#include "game/items/ContainersFactory.hpp"

#include <algorithm>
#include <set>

#include "engine/base/Log.hpp"
#include "game/items/EquipmentSlots.hpp"

namespace game::items {
namespace {

constexpr int kBeltCells = 5, kBackpackCells = 10, kMostBackpackCells = 15;
constexpr int kMostInCell = 1'000'000;  // more than any player has
constexpr const char* kOldKey = "ListOfAllContainers";

/// Items of past seasons. Loading leaves them out without a warning.
const std::set<std::string>& Skipped() {
  static const std::set<std::string> uids = {
      "PumpkinSeed",        "Candle",           "Pumpkin",   "ChristmasToyStar", "ChristmasToyRed",
      "ChristmasToyYellow", "ChristmasToyBlue", "TreeCone",  "Garland",          "SantaHat",
      "SantaPants",         "SantaJacket",      "SantaBoots"};
  return uids;
}

/// Chests were once saved as "ChestNormal.7" and are "Input.7" now.
std::string PresentUid(const std::string& uid) {
  constexpr std::string_view kOld = "ChestNormal.";
  if (!uid.starts_with(kOld) || uid.size() == kOld.size()) return uid;
  const std::string rest = uid.substr(kOld.size());
  return "Input." + rest.substr(0, rest.find('.'));
}

template <class Entry>
void WriteEntries(const std::map<std::string, std::shared_ptr<Entry>>& entries,
                  std::vector<std::string>& uids, std::vector<Entry>& saved) {
  uids.clear();
  saved.clear();
  for (const auto& [uid, entry] : entries) {
    uids.push_back(uid);
    saved.push_back(*entry);
  }
}

template <class Entry>
void ReadEntries(const std::vector<std::string>& uids, const std::vector<Entry>& saved,
                 std::map<std::string, std::shared_ptr<Entry>>& entries) {
  entries.clear();
  for (size_t index = 0; index < std::min(uids.size(), saved.size()); ++index)
    entries[uids[index]] = std::make_shared<Entry>(saved[index]);
}

/// The entry of this uid, or a copy of `entry`. Always has the key of `entry`, as a damaged save may have
/// changed the key.
template <class Entry>
std::shared_ptr<Entry> EntryOf(std::map<std::string, std::shared_ptr<Entry>>& entries, const std::string& uid,
                               const Entry& entry) {
  std::shared_ptr<Entry>& known = entries[uid];
  if (!known) known = std::make_shared<Entry>(entry);
  known->Key = entry.Key;
  return known;
}

core::Ingredient TakeOut(Cell& cell) {
  const core::Ingredient taken{cell.Thing()->Uid, cell.Thing(), cell.Quantity(), 0};
  cell.Reset();
  return taken;
}

}  // namespace

std::string PresentItem(const std::string& uid) {
  if (uid == "WoodenHammer") return "Hammer";
  return uid == "Bullet" || uid == "RifleAmmo" ? "Ammo" : uid;
}

auto ContainersFactory::Container(const Storage::Settings& settings) -> StorageRef {
  StorageRef& storage = _storages[settings.Uid];
  if (!storage) storage = std::make_shared<Storage>(settings);
  return storage;
}

auto ContainersFactory::GetSavedContainer(const std::string& id) const -> StorageRef {
  const auto storage = _storages.find(id);
  return storage == _storages.end() ? nullptr : storage->second;
}

auto ContainersFactory::Join(const std::vector<StorageRef>& storages) -> StorageRef {
  if (storages.size() == 1) return storages.front();
  const auto joined = std::make_shared<SuperStorage>("SuperContainer" + std::to_string(++_lastJoined));
  for (const StorageRef& storage : storages) joined->Add(storage);
  std::erase_if(_joined, [](const auto& each) { return each.expired(); });
  _joined.push_back(joined);
  return joined;
}

std::shared_ptr<save::LongEntry> ContainersFactory::Entry(const std::string& uid,
                                                          const save::LongEntry& entry) {
  return EntryOf(_entries, uid, entry);
}
std::shared_ptr<save::StringEntry> ContainersFactory::StringEntry(const std::string& uid,
                                                                  const save::StringEntry& entry) {
  return EntryOf(_stringEntries, uid, entry);
}

std::shared_ptr<save::LongEntry> ContainersFactory::TakeEntry(const std::string& uid) {
  const auto known = _entries.extract(uid);
  return known ? known.mapped() : nullptr;
}

std::vector<core::StorageJson> ContainersFactory::SaveStorages() const {
  std::vector<core::StorageJson> saved;
  for (const auto& [uid, storage] : _storages) {
    saved.push_back({uid, {}});
    for (const CellRef& cell : storage->Cells()) {
      saved.back().C.push_back(ToData(*cell));
      saved.back().C.back().B = cell->IsBlocked();
    }
  }
  return saved;
}

void ContainersFactory::Save(save::PlayerJson& playerJson) {
  if (_service.Has(kOldKey)) _service.Delete(kOldKey);
  playerJson.Containers = SaveStorages();
  WriteEntries(_entries, playerJson.UidEntries, playerJson.Entries);
  WriteEntries(_stringEntries, playerJson.UidStringEntries, playerJson.StringEntries);
}

void ContainersFactory::Read(const core::StorageJson& saved) {
  const int size = static_cast<int>(saved.C.size());
  const StorageRef storage = Container(saved.U, size);
  const auto* const single = dynamic_cast<items::Storage*>(storage.get());
  if (single && single->Resizable() && size > storage->Length()) storage->Resize(size);
  for (int index = 0; index < size; ++index) {
    const core::CellData& data = saved.C[index];
    items::Cell* const cell = index < storage->Length() ? storage->Cells()[index].get() : nullptr;
    if (cell) cell->SetBlocked(data.B);
    if (data.U.empty() || Skipped().count(data.U)) continue;
    const std::string uid = PresentItem(data.U);
    if (!_database.Contains(uid) || data.Q < 1 || data.Q > kMostInCell) {
      engine::LogWarning("the saved " + saved.U + " holds " + std::to_string(data.Q) + " of " + uid +
                         ": left out");
      continue;
    }
    const Item& item = _database.Get(uid);
    if (cell)
      cell->Set(&item, data.Q, std::clamp(data.D, 0, std::max(item.Durability, 0)));
    else
      Taken.push_back({item.Uid, &item, data.Q, 0});  // another device's chest may have had more room
  }
  if (const int left = size - storage->Length(); left > 0)
    engine::LogWarning("the saved " + saved.U + " has " + std::to_string(left) + " cells too many");
  storage->Fire();
}

void ContainersFactory::LoadStorages(const std::vector<core::StorageJson>& saved) {
  for (const auto& [uid, storage] : _storages) storage->Clear(true);
  for (const core::StorageJson& storage : saved) Read(storage);
  MigrateBelt();
  MigrateBackpack();
}

void ContainersFactory::Load(save::PlayerJson& playerJson) {
  for (core::StorageJson& storage : playerJson.Containers) storage.U = PresentUid(storage.U);
  LoadStorages(playerJson.Containers);
  ReadEntries(playerJson.UidEntries, playerJson.Entries, _entries);
  ReadEntries(playerJson.UidStringEntries, playerJson.StringEntries, _stringEntries);
}

/// The belt holds two tools or weapons and a worn backpack; everything else goes to `Taken`.
void ContainersFactory::MigrateBelt() {
  const StorageRef belt = GetSavedContainer("Belt");
  if (!belt) return;
  if (belt->Length() != kBeltCells) belt->Resize(kBeltCells);
  for (int index = 0; index < kBeltCells; ++index) {
    items::Cell& cell = *belt->Cells()[index];
    const Item* const item = cell.Thing();
    if (!item) continue;
    const bool stays = index <= BeltSlot::kSecondHand
                           ? IsForHand(*item)
                           : index == BeltSlot::kBackpack && item->Kind == ThingClass::Backpack;
    if (!stays) Taken.push_back(TakeOut(cell));
  }
  belt->Cells()[0]->Selected = true;
}

/// Pockets longer than any that can be bought come from an older save. They get their first size again, and
/// the player gets a backpack in return.
void ContainersFactory::MigrateBackpack() {
  const StorageRef backpack = GetSavedContainer("Backpack");
  if (!backpack || backpack->Length() <= kMostBackpackCells) return;
  if (const Item* start = _database.Get(core::ThingType{"StartBackpack"}))
    Taken.push_back({start->Uid, start, 1, 0});
  for (int index = kBackpackCells; index < backpack->Length(); ++index)
    if (items::Cell& cell = *backpack->Cells()[index]; cell.Thing()) Taken.push_back(TakeOut(cell));
  ResizeBackpack(kBackpackCells);
}

void ContainersFactory::ResizeStorage(const std::string& uid, int size) {
  if (const StorageRef storage = GetSavedContainer(uid); storage && storage->Length() != size)
    storage->Resize(size);
}

void ContainersFactory::ResizeBackpack(int size) {
  ResizeStorage("Backpack", size);
  for (const auto& joined : _joined)
    if (const auto storage = joined.lock()) storage->Resize(0);
}

void ContainersFactory::RemoveAllContainers() {
  for (const auto& [uid, storage] : _storages) storage->Clear(false);
  for (const auto& [uid, entry] : _entries) entry->Value = 0;
  for (const auto& [uid, entry] : _stringEntries) entry->Value.clear();
}

}  // namespace game::items
