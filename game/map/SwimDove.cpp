#include "game/map/SwimDove.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/MathUtils.hpp"

namespace game::map {

COMPONENT(SwimDoveView)

constexpr int kSilentLevel = -1;

void SwimDoveManager::Open(SwimDoveValue value) {
  MapWindowBaseManager::Open(value);
  const MultiBot& bot = value.Bot;
  const bool isSilent = _pointToString.IsSilent(bot.DoveOnMap);
  _view->SetIsland(
      isSilent ? _localization.Get("EnemyDove.Silent") : engine::Format("{0} · {1}", bot.Name, bot.Level),
      bot.IsDoveLooted ? "enemy_dove_destroyed" : "enemy_dove");
  _view->SetDescription(_localization.Get(isSilent           ? "DoveWindow.Silent"
                                          : bot.IsDoveLooted ? "DoveWindow.Description2"
                                                             : "DoveWindow.Description"));
  _view->SetTrophies(Preview(bot, isSilent ? kSilentLevel : bot.DoveLevel));
  _view->SetBlocked(WhyBlocked(isSilent));
}

const std::vector<const items::Item*>& SwimDoveManager::Preview(const MultiBot& bot, int doveLevel) {
  const auto [shown, isNew] = _previews.try_emplace({bot.Level, bot.Name});
  if (isNew) {
    shown->second = GetLoot(doveLevel);
    core::MathUtils::Shuffle(shown->second);
  }
  return shown->second;
}

/// The constructions in which something may lie, each once.
std::vector<const items::Item*> SwimDoveManager::GetLoot(int doveLevel) const {
  std::vector<const items::Item*> loot;
  for (const RemoterDoveContainer& box : _remoteRaftsData.OfDove(doveLevel).DropContainers) {
    const std::string uid = box.ObjectUid.substr(0, box.ObjectUid.find_last_not_of("0123456789") + 1);
    if (!_items.Contains(uid)) continue;
    const items::Item* const item = &_items.Get(uid);
    if (!std::ranges::count(loot, item)) loot.push_back(item);
  }
  return loot;
}

std::string SwimDoveManager::WhyBlocked(bool isSilent) const {
  if (!core::Lessons::IS_END_ISLAND_QUESTS) return _localization.Get("SoonPanel.Description2");
  const int needed = _multiBotGenerator.GetPlayerLevelForVisitRafts();
  if (!core::Lessons::TutorialDone || isSilent || _experience.PlayerLevel() >= needed) return "";
  return _localization.Get("Need.Level") + " " + std::to_string(needed);
}

}  // namespace game::map
