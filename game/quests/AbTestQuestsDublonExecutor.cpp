#include "game/quests/AbTestQuestsDublonExecutor.hpp"

namespace game::quests {

using Rewards = AbTestQuestsDublonExecutor::Rewards;

Rewards AbTestQuestsDublonExecutor::GetAbTestRewards(const Quest& quest) const {
  switch (_abTestManager.GetGroupForTest("quests_dublon")) {
    case core::AbTestGroupName::Quests_Dublon_Small_01:
      return GetAbTestFromSmallTable(quest.Uid);
    case core::AbTestGroupName::Quests_Dublon_No:
      return {};
    default:  // also for players outside the trial
      return GetAbTestFromTableReward(quest.Rewards);
  }
}

Rewards AbTestQuestsDublonExecutor::GetAbTestFromTableReward(
    const std::vector<core::Ingredient>& rewards) const {
  Rewards cells;
  for (const core::Ingredient& reward : rewards)
    if (reward.Amount) {
      const auto cell = std::make_shared<items::Cell>();
      cell->Set(&_items.Get(reward.Thing.Uid), reward.Amount);
      cells.push_back(cell);
    }
  return cells;
}

Rewards AbTestQuestsDublonExecutor::GetAbTestFromSmallTable(const std::string& questUid) const {
  return GetAbTestFromTableReward(
      {{.Thing = {"Dublon"}, .Amount = _questsDatabase.GetAbTestDublon(questUid)}});
}

}  // namespace game::quests
