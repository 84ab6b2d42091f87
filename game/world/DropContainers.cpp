#include "game/world/DropContainers.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::world {

const DropContainerModel* DropContainers::Get(const std::string& uid) const {
  const auto found = std::ranges::find(_containers, uid, &DropContainerModel::Uid);
  if (found != _containers.end()) return &*found;
  engine::LogError("[DropContainers] Can't find container with uid = '" + uid + "'");
  return nullptr;
}

auto DropContainers::GetRandomPizeFromContainer(const std::string& uid) const
    -> std::optional<ItemWithQuantity> {
  const DropContainerModel* const model = Get(uid);
  if (!model || model->Content.Items.empty()) return std::nullopt;
  std::vector<const items::ItemEntry*> entries;
  for (const items::ItemEntry& entry : model->Content.Items) entries.push_back(&entry);
  const auto weigh = [&](const items::ItemEntry& entry) {
    return static_cast<int>(progression::SkillEffectsManager::GetAddedChanceForUnique(entries, entry.Chance));
  };
  int sum = 0;
  for (const items::ItemEntry* const entry : entries) sum += weigh(*entry);
  int drawn = engine::Chance().Int(0, sum + 1);
  for (const items::ItemEntry* const entry : entries) {
    drawn -= weigh(*entry);
    if (drawn <= 0) return ItemWithQuantity{entry->Name, engine::Chance().Int(entry->Min, entry->Max + 1)};
  }
  return std::nullopt;
}

auto DropContainers::GetPrizes(const std::string& uid, int count) const -> std::vector<ItemWithQuantity> {
  std::vector<ItemWithQuantity> prizes;
  const DropContainerModel* const model = Get(uid);
  const int most = model ? std::min(count, static_cast<int>(model->Content.Items.size())) : 0;
  constexpr int kTries = 1000;  // somebody may have given things no chance at all
  for (int tries = 0; tries < kTries && static_cast<int>(prizes.size()) < most; ++tries) {
    const auto drawn = GetRandomPizeFromContainer(uid);
    if (drawn && std::ranges::find(prizes, drawn->Item, &ItemWithQuantity::Item) == prizes.end())
      prizes.push_back(*drawn);
  }
  return prizes;
}

}  // namespace game::world
