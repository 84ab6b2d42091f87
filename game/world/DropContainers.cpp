#include "game/world/DropContainers.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Asset.hpp"
#include "game/progression/SkillEffectsManager.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::world {
namespace {

using items::ItemEntry;
using items::ThingClass;
using Entries = DropContainerModel::Entries;
using progression::SkillEffectsManager;
using progression::SkillEffectType;

const items::Item& ItemOf(const std::string& uid) { return engine::Asset<items::Items>("Items").Get(uid); }

/// The chances of these entries, with what skills add to the rare ones.
std::vector<float> Weights(const Entries& entries) {
  std::vector<const ItemEntry*> all;
  for (const ItemEntry& entry : entries) all.push_back(&entry);
  std::vector<float> weights;
  for (const ItemEntry& entry : entries)
    weights.push_back(SkillEffectsManager::GetAddedChanceForUnique(all, entry.Chance));
  return weights;
}

float Sum(const std::vector<float>& weights) {
  float sum = 0;
  for (const float weight : weights) sum += weight;
  return sum;
}

/// Draws the index of an entry, or -1 for a miss.
int Hit(const Entries& entries, float sum) {
  float left = engine::Chance().Float(0, sum);
  const std::vector<float> weights = Weights(entries);
  for (size_t i = 0; i < entries.size(); ++i) {
    if (left < weights[i]) return entries[i].Name == "Nothing" ? -1 : static_cast<int>(i);
    left -= weights[i];
  }
  return -1;
}

/// Whether a box holds at most one item of this kind.
bool IsSingletonKind(ThingClass kind) {
  using enum ThingClass;
  for (const ThingClass each : {Tools, Weapon, Build, Hat, Cape, Pants, Boots, LongrangedWeapon, Backpack})
    if (each == kind) return true;
  return false;
}

bool CanJoin(const Entries& selected, const ItemEntry& entry) {
  const ThingClass kind = ItemOf(entry.Name).Kind;
  return std::ranges::none_of(selected, [&](const ItemEntry& each) {
    return each.Name == entry.Name || (IsSingletonKind(kind) && ItemOf(each.Name).Kind == kind);
  });
}

DropContainers::ItemWithQuantity Draw(const ItemEntry& entry) { return {entry.Name, entry.Count()}; }

void SortByChance(Entries& entries) { std::ranges::stable_sort(entries, {}, &ItemEntry::Chance); }

}  // namespace

Entries DropContainerModel::Contents::Open() const {
  Entries open = Items;
  std::erase_if(open, [](const ItemEntry& entry) { return !entry.IsOpen(); });
  return open.empty() ? Items : open;
}

Entries DropContainerModel::Contents::GetEntries() const {
  int most = MaxCommon;
  if (SkillEffectsManager::IsSkillEffectInRandomRange(SkillEffectType::MoreThings))
    most += static_cast<int>(std::nearbyint(std::max(static_cast<float>(MaxCommon) * 0.5f, 1.f)));
  Entries open = Open();
  int count = engine::Chance().Int(MinCommon, most + 1);
  if (count > MaxCommon || open.size() < Items.size())  // a skill or a low level may leave too few entries
    count = std::min(count, static_cast<int>(open.size()));
  return SelectEntries(std::move(open), count);
}

Entries DropContainerModel::Contents::SelectEntries(Entries items, int attempts) {
  const int count = static_cast<int>(items.size());
  if (count < attempts) {
    engine::LogError("[DropContainerModel] check your 'Containers' table: a container wants " +
                     std::to_string(attempts) + " things of " + std::to_string(count));
    attempts = count;
  }
  constexpr int kTries = 100;
  Entries selected;
  const float sum = Sum(Weights(items));
  if (sum <= 0) return selected;
  for (int tries = 0; tries < kTries && attempts > 0; ++tries) {
    const int hit = Hit(items, sum);  // misses when it hits the share of a taken entry
    if (hit < 0 || !CanJoin(selected, items[hit])) continue;
    selected.push_back(items[hit]);
    items.erase(items.begin() + hit);
    --attempts;
  }
  return selected;
}

void DropContainers::AfterLoad() {
  for (DropContainerModel& row : _containers) {
    for (Entries* const entries : {&row.Content.Items, &row.AddContent.Items})
      std::erase_if(*entries, [](const ItemEntry& entry) { return entry.Name.empty(); });
    const auto drawable =
        std::ranges::count_if(row.Content.Items, [](const ItemEntry& entry) { return entry.Chance > 0; });
    if (drawable < row.Content.MinCommon)
      engine::LogError(engine::Format("the table of loot has too little to draw for {0}: {1} of {2}", row.Uid,
                                      static_cast<int>(drawable), row.Content.MinCommon));
  }
}

const DropContainerModel* DropContainers::Find(const std::string& uid) const {
  const auto found = std::ranges::find(_containers, uid, &DropContainerModel::Uid);
  return found == _containers.end() ? nullptr : &*found;
}

const DropContainerModel& DropContainers::Get(const std::string& uid) const {
  if (const auto* const found = Find(uid)) return *found;
  if (_containers.empty()) throw engine::AbsentError("no row in the table of loot");
  engine::LogError("[DropContainers] Can't find container with uid = '" + uid +
                   "'\n and generate default container '" + _containers.front().Uid + "'");
  return _containers.front();
}

const DropContainerModel& DropContainers::Get(const DropContainerComponent& component) const {
  if (const auto* const found = Find(component.Uid)) return *found;
  engine::LogError("[DropContainers] no loot for the box " + component.Uid);
  return Get("Open");
}

const DropContainerModel& DropContainers::Get(TypeDropContainers type) const {
  const auto found = std::ranges::find(_containers, type, &DropContainerModel::TypeDropContainer);
  if (found == _containers.end()) {
    engine::LogError("[DropContainers] can't find container model for type = " +
                     std::string(engine::NameOf(type)) + "\nReturn 'open' container.");
    return Get("Open");
  }
  if (std::ranges::count(_containers, type, &DropContainerModel::TypeDropContainer) > 1)
    engine::LogError("[DropContainers] several rows are of the type " + std::string(engine::NameOf(type)));
  return *found;
}

auto DropContainers::GetRandomPizeFromContainer(const std::string& uid) const
    -> std::optional<ItemWithQuantity> {
  const Entries entries = Get(uid).Content.Open();
  const std::vector<float> weights = Weights(entries);
  int sum = 0;
  for (const float weight : weights) sum += static_cast<int>(weight);
  int drawn = engine::Chance().Int(0, sum + 1);
  for (size_t i = 0; i < entries.size(); ++i)
    if ((drawn -= static_cast<int>(weights[i])) <= 0) return Draw(entries[i]);
  return std::nullopt;
}

auto DropContainers::GetRandomPrizesFromContainer(const std::string& uid) const -> Prizes {
  Prizes prizes;
  for (int count = Get(uid).Content.MinCommon; count > 0; --count)
    if (const auto prize = GetRandomPizeFromContainer(uid)) prizes.push_back(*prize);
  return prizes;
}

auto DropContainers::GetRarePrizesFromContainerChance(const std::string& uid, int requiredPrizes,
                                                      int maxChance) const -> Prizes {
  Entries all = Get(uid).Content.Open(), rare;
  SortByChance(all);
  const std::vector<float> weights = Weights(all);
  for (size_t i = 0; i < all.size(); ++i)
    if (weights[i] <= static_cast<float>(maxChance) &&
        std::ranges::find(rare, all[i].Name, &ItemEntry::Name) == rare.end())
      rare.push_back(all[i]);
  if (rare.empty()) return {};
  while (static_cast<int>(rare.size()) < requiredPrizes) rare.push_back(engine::Chance().Any(rare));
  Prizes prizes;
  for (; requiredPrizes > 0; --requiredPrizes) {
    const auto drawn = rare.begin() + engine::Chance().Int(0, static_cast<int>(rare.size()));
    prizes.push_back(Draw(*drawn));
    rare.erase(drawn);
  }
  return prizes;
}

auto DropContainers::GetRarePrizesFromContainer(const std::string& uid, int requiredPrizes,
                                                int browsingCount) const -> Prizes {
  const DropContainerModel& row = Get(uid);
  Entries all = row.Content.Open();
  const Entries more = row.AddContent.Open();
  all.insert(all.end(), more.begin(), more.end());
  std::erase_if(all, [](const ItemEntry& entry) { return entry.Name == "Nothing"; });
  SortByChance(all);
  const int length = static_cast<int>(all.size());
  int start = browsingCount % 6 >= 3 ? 3 : 0, end = start + requiredPrizes;
  if (end >= length) {
    end = length;
    start = std::max(0, length - requiredPrizes);
  }
  Prizes prizes;
  for (int i = start; i < end; ++i) prizes.push_back(Draw(all[i]));
  return prizes;
}

auto DropContainers::GetAllPrizes(const std::string& uid) const -> Prizes {
  Prizes prizes;
  for (const ItemEntry& entry : Get(uid).Content.Open()) prizes.push_back(Draw(entry));
  return prizes;
}

const ItemEntry* DropContainers::GetItemFromGroupInContainer(const std::string& uid,
                                                             items::ThingGroup group) const {
  for (const ItemEntry& entry : Get(uid).Content.Items)
    if (entry.IsOpen() && ItemOf(entry.Name).Group == group) return &entry;
  return nullptr;
}

Entries DropGroupManager::GetRandomDrop(const DropContainerModel& row) {
  const Entries open = row.Content.Open();
  Entries drawn;
  for (const auto isOfGroup : {IsOrdinary, IsRare, IsConsumable, IsDublon}) {
    Entries group;
    int total = 0;
    for (const ItemEntry& entry : open)
      if (isOfGroup(entry.Name)) {
        group.push_back(entry);
        total += static_cast<int>(std::nearbyint(entry.Chance));
      }
    if (group.empty()) continue;
    int left = engine::Chance().Int(0, total);
    const auto hit = std::ranges::find_if(group, [&](const ItemEntry& entry) {
      return (left -= static_cast<int>(std::nearbyint(entry.Chance))) < 0;
    });
    drawn.push_back(hit == group.end() ? group.front() : *hit);
  }
  return drawn;
}

bool DropGroupManager::IsConsumable(const std::string& item) {
  return ItemOf(item).Kind == ThingClass::Consumable;
}
bool DropGroupManager::IsRare(const std::string& item) {
  return ItemOf(item).Rare >= 2 && !IsDublon(item) && !IsConsumable(item);
}
bool DropGroupManager::IsOrdinary(const std::string& item) {
  return ItemOf(item).Rare <= 1 && !IsDublon(item) && !IsConsumable(item);
}

auto DropGroupManager::FindMinMax(const DropContainerModel& row, bool (*isOfGroup)(const std::string&))
    -> MinMax {
  MinMax found;
  for (const ItemEntry& entry : row.Content.Open())
    if (isOfGroup(entry.Name)) found = {std::min(found.Min, entry.Min), std::max(found.Max, entry.Max)};
  return found;
}

}  // namespace game::world
