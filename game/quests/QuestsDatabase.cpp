#include "game/quests/QuestsDatabase.hpp"

#include <set>

#include "engine/base/Log.hpp"
#include "engine/scene/Asset.hpp"
#include "game/items/Items.hpp"

namespace game::quests {

std::vector<const Quest*> QuestsDatabase::GetEventQuests() const {
  std::vector<const Quest*> quests;
  for (const Quest& quest : _quests)
    if (!quest.EventStart.empty()) quests.push_back(&quest);
  return quests;
}

std::vector<const Quest*> QuestsDatabase::GetDailyQuests() const {
  std::vector<const Quest*> quests;
  for (const Quest& quest : _quests)
    if (quest.Tab == QuestTabType::Daily) quests.push_back(&quest);
  return quests;
}

bool QuestsDatabase::IsEarning(const std::string& key) const {
  return std::ranges::any_of(_quests, [&](const Quest& quest) {
    return std::ranges::find(quest.Conditions, key, &QuestConditionEntry::Key) != quest.Conditions.end();
  });
}

void QuestsDatabase::AfterLoad() {
  const auto& items = engine::Asset<items::Items>("Items");
  std::set<std::string> known;
  std::erase_if(_quests, [&](const Quest& quest) {
    if (known.insert(quest.Uid).second) return false;
    engine::LogError("quests.tsv: " + quest.Uid + " is there twice; the second row is left out");
    return true;
  });
  for (Quest& quest : _quests)
    for (auto* const things : {&quest.Rewards, &quest.ItemsStarts})
      std::erase_if(*things, [&](core::Ingredient& thing) {
        thing.Item =
            items.Expect(thing.Thing.Uid, "quests.tsv: " + quest.Uid) ? items.Get(thing.Thing) : nullptr;
        return !thing.Item;
      });
}

}  // namespace game::quests
