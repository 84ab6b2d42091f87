#include "game/story/RequiredItems.hpp"

#include <algorithm>

#include "game/items/PlayerBackpacksManager.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/world/InteractionObjects.hpp"
#include "game/world/LongUnlockManager.hpp"

namespace game::story {
namespace {

constexpr const char* kLine = "Diary";

bool PlaysOn(const quests::Quest& quest, int island) {
  const quests::QuestType* const type = quest.FindType(quests::QuestType::Kind::Island);
  return type && type->GetIntParameter() == island;
}

}  // namespace

std::vector<RequiredItem> RequiredItemFinder::For(int island) const {
  std::vector<RequiredItem> all;
  std::vector<std::string> found;
  for (const quests::Quest* quest = Running(); quest && PlaysOn(*quest, island); quest = After(*quest))
    for (const Condition& condition : quest->Conditions) {
      constexpr std::string_view kFound = "item.collect.";
      if (condition.Key.starts_with(kFound)) found.push_back(condition.Key.substr(kFound.size()));
      for (const RequiredItem& each : WantedBy(condition)) all.push_back(each);
    }
  std::erase_if(
      all, [&](const RequiredItem& each) { return std::ranges::count(found, each.Wanted.Thing.Uid) > 0; });
  return all;
}

const quests::Quest* RequiredItemFinder::Running() const {
  for (const quests::QuestEntry& quest : _quests.Started())
    if (quest.QuestLine == kLine && quest.State != quests::QuestState::Done) return quest.Row;
  return nullptr;
}

/// The quest of the story that begins when `quest` ends, or null.
const quests::Quest* RequiredItemFinder::After(const quests::Quest& quest) const {
  const auto& all = _database.GetAll();
  const auto next = std::find_if(all.begin() + (&quest - all.data()) + 1, all.end(), [&](const auto& each) {
    return each.QuestLine == kLine && std::ranges::count(each.EventStart, "quest.end." + quest.Uid) > 0;
  });
  return next == all.end() ? nullptr : &*next;
}

std::vector<RequiredItem> RequiredItemFinder::WantedBy(const Condition& condition) const {
  const std::string thing = quests::PartOf(condition.Key, -1);
  if (!condition.Visible) return {};
  if (condition.Key.starts_with("repair.")) {
    const world::LongUnlock* const unlock = _gameData.Contain(condition.Key) ? nullptr : _unlocks.Get(thing);
    return unlock ? Count(unlock->Items, thing) : std::vector<RequiredItem>();
  }
  const bool isTrade = condition.Key.starts_with("Take.") || condition.Key.starts_with("Give.");
  if (!isTrade || !_interactions.Contains(thing)) return {};
  return Count(world::InteractionObjectsModel::WantedBy(_interactions.Get(thing)->Events.front()),
               "NpcBackpack_" + thing);
}

std::vector<RequiredItem> RequiredItemFinder::Count(const std::vector<core::Ingredient>& wanted,
                                                    const std::string& storage) const {
  std::vector<RequiredItem> counted;
  const auto there = _containers.GetSavedContainer(storage);
  for (const core::Ingredient& each : wanted) {
    const items::Cell* const left = there ? there->Find(each.Thing) : nullptr;
    counted.push_back({each, _backpacks.Count(each.Thing) + (left ? left->Quantity() : 0)});
  }
  return counted;
}

}  // namespace game::story
