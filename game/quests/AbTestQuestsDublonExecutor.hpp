#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/AbTestManager.hpp"
#include "game/items/Storage.hpp"
#include "game/quests/QuestsDatabase.hpp"

namespace game::quests {

/// Tells what a quest pays, which depends on the player's group in a trial.
class AbTestQuestsDublonExecutor {
 public:
  using Rewards = std::vector<items::CellRef>;

  Rewards GetAbTestRewards(const Quest& quest) const;
  /// The given rewards as cells, without those of amount 0.
  Rewards GetAbTestFromTableReward(const std::vector<core::Ingredient>& rewards) const;
  /// What the quest pays to the trial's group with small rewards.
  Rewards GetAbTestFromSmallTable(const std::string& questUid) const;

 private:
  const analytics::AbTestManager& _abTestManager = engine::Bound();
  const items::Items& _items = engine::Bound();
  const QuestsDatabase& _questsDatabase = engine::Bound();
};

}  // namespace game::quests
