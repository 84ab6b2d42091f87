#pragma once

#include "game/analytics/AbTestManager.hpp"
#include "game/items/Storage.hpp"
#include "game/quests/QuestsDatabase.hpp"

namespace game::startup {

/// What a quest pays depends on the group that the player is in.
class AbTestQuestsDublonExecutor {
 public:
  using Rewards = std::vector<items::CellRef>;

  AbTestQuestsDublonExecutor(const analytics::AbTestManager& abTestManager, const items::Items& items,
                             const quests::QuestsDatabase& questsDatabase)
      : _abTestManager(abTestManager), _items(items), _questsDatabase(questsDatabase) {}

  Rewards GetAbTestRewards(const quests::Quest& quest) const;
  /// What the quest itself tells.
  Rewards GetAbTestFromTableReward(const std::vector<core::Ingredient>& rewards) const;
  /// A little of the premium currency, for some quests.
  Rewards GetAbTestFromSmallTable(const std::string& questUid) const;

 private:
  const analytics::AbTestManager& _abTestManager;
  const items::Items& _items;
  const quests::QuestsDatabase& _questsDatabase;
};

}  // namespace game::startup
