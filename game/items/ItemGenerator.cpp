#include "game/items/ItemGenerator.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"
#include "game/items/Items.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::items {
namespace {

/// Draws an index by the chances in `shares`; -1 when all of them are 0.
int Draw(const std::vector<float>& shares) {
  float total = 0;
  for (const float share : shares) total += std::max(share, 0.f);
  float drawn = engine::Chance().Float(0, total);
  int last = -1;
  for (size_t place = 0; place < shares.size(); ++place) {
    if (shares[place] <= 0) continue;
    last = static_cast<int>(place);
    if (drawn < shares[place]) break;
    drawn -= shares[place];
  }
  return last;
}

}  // namespace

void ReadValue(engine::JsonReader& reader, ItemEntry& entry) {
  const int before = reader.Mistakes();
  ItemEntry read;
  reader.Fields(read);
  if (read.Chance < 0 || read.Min < 0 || read.Max < std::max(read.Min, 1))
    reader.Complain("an item, its chance, the least and the most, such as \"Nails:28:3:6\"");
  if (reader.Mistakes() == before) entry = read;
}

int ItemEntry::Count() const { return engine::Chance().Int(Min, Max + 1); }
int ItemEntry::ChanceInt() const { return static_cast<int>(engine::Round(Chance)); }

std::vector<const ItemEntry*> Pickable::GetEntries() const {
  std::vector<const ItemEntry*> entries;
  for (const ItemEntry& entry : Items) entries.push_back(&entry);
  return entries;
}

const Pickable* Pickables::Get(const std::string& uid) const {
  const auto found =
      std::find_if(List.begin(), List.end(), [&](const Pickable& each) { return each.Uid() == uid; });
  return found == List.end() ? nullptr : &*found;
}

bool PickableRandom::IsOpen() const {
  return Items.empty() || std::ranges::any_of(Items, &ItemEntry::IsOpen);
}

std::vector<const ItemEntry*> PickableRandom::GetEntries() const {
  std::vector<const ItemEntry*> left, picked;
  for (const ItemEntry& entry : Items)
    if (entry.IsOpen() || !IsOpen()) left.push_back(&entry);  // all entries if none is open yet
  const int all = static_cast<int>(left.size());
  const int count = engine::Chance().Int(std::min(MinCommon, all), MaxCommon < all ? MaxCommon + 1 : all);
  while (static_cast<int>(picked.size()) < count) {
    std::vector<float> chances;
    for (const ItemEntry* entry : left)
      chances.push_back(progression::SkillEffectsManager::GetAddedChanceForUnique(left, entry->Chance));
    const int place = Draw(chances);
    if (place < 0) break;
    picked.push_back(left[place]);
    left.erase(left.begin() + place);
  }
  return picked;
}

void ItemGenerator::Initialize() {
  _generatorsAvailable = OfType(TypeGeneratedItems::Floating);
  _forIslands = OfType(TypeGeneratedItems::Island);
}

ItemGenerator::Kinds ItemGenerator::OfType(TypeGeneratedItems type) const {
  Kinds kinds;
  for (const PickableRandom& kind : Generators)
    if (kind.TypePickable == type) kinds.push_back(&kind);
  return kinds;
}

const PickableRandom* ItemGenerator::Single(const Kinds& kinds, const std::string& uid) {
  const auto found =
      std::find_if(kinds.begin(), kinds.end(), [&](const auto* each) { return each->Id == uid; });
  if (found != kinds.end()) return *found;
  engine::LogError("nothing to pick up is called " + uid);
  return nullptr;
}

const PickableRandom* ItemGenerator::Get(const std::string& uid) const {
  Kinds kinds;
  for (const PickableRandom& kind : Generators) kinds.push_back(&kind);
  return Single(kinds, uid);
}

const PickableRandom* ItemGenerator::GetPickableForIsland(const std::string& uid) const {
  return Single(_forIslands, uid);
}

std::vector<std::string> ItemGenerator::GetPickableUids() const {
  std::vector<std::string> uids;
  for (const PickableRandom* kind : _generatorsAvailable) uids.push_back(kind->Id);
  return uids;
}

const PickableRandom* ItemGenerator::Get() const {
  std::vector<float> chances;
  for (const PickableRandom* kind : _generatorsAvailable)
    chances.push_back(kind->IsOpen() ? kind->ChanceToSpawn : 0);
  const int place = Draw(chances);
  return place < 0 ? nullptr : _generatorsAvailable[place];
}

const PickableRandom* ItemGenerator::GetUnique() const {
  Kinds unique = _generatorsAvailable;
  std::erase_if(unique, [](const auto* kind) { return kind->ChanceToSpawn >= 0; });
  return engine::Chance().Any(unique);
}

const PickableRandom* ItemGenerator::GetForLesson(const std::string& item) {
  const auto wanted = std::ranges::find(_generatorsAvailable, item, &PickableRandom::Id);
  if (wanted == _generatorsAvailable.end()) return Get();  // the item is found only ashore
  ++_lessonCount;
  if (_lessonCount >= 1 && _lessonCount <= 3) return *wanted;
  if (_lessonCount == 4) _lessonCount = -3;
  return Get();
}

const PickableRandom* ItemGenerator::GetForNotMining() const {
  Kinds large = _generatorsAvailable;
  std::erase_if(large, [](const auto* kind) {
    return kind->Items.size() < 3 || kind->ChanceToSpawn <= 0 || !kind->IsOpen();
  });
  return large.empty() ? Get() : engine::Chance().Any(large);
}

std::string ItemGenerator::GetRandomSpecial(TypeGeneratedItems type) const {
  Kinds kinds = OfType(type);
  std::erase_if(kinds, [](const auto* kind) { return kind->ChanceToSpawn <= 0; });
  if (kinds.empty()) {
    engine::LogError("Нет спец.сундуков!!! Беда");
    return "";
  }
  float total = 0;
  for (const PickableRandom* kind : kinds) total += kind->ChanceToSpawn;
  int drawn = engine::Chance().Int(0, static_cast<int>(engine::Round(total)));
  for (const PickableRandom* kind : kinds) {
    drawn -= static_cast<int>(engine::Round(kind->ChanceToSpawn));
    if (drawn < 0) return kind->Id;
  }
  engine::LogError("Не определен special item случайным образом. Возвращаем первый");
  return kinds.front()->Id;
}

}  // namespace game::items
