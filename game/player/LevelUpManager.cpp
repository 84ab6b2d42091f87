#include "game/player/LevelUpManager.hpp"

#include "game/player/PlayerStatus.hpp"

namespace game::player {

void LevelUpManager::LevelUp(int level, bool show, bool gameStart) {
  const std::string health = PlayerStatus::HEALTH;
  const ICharacteristic& before = *_characteristicsManager.GetCharacteristic(health);
  const int full = _levels.HpOnLevel(level), missing = full - before.Value();
  if (full > before.Max()) {
    _characteristicsManager.Change(
        health, {.Type = EffectType::maxLimit, .Goal = full - before.Max(), .Source = kLevelUp});
    if (!gameStart) _characteristicsManager.Change(health, {.Value = missing, .Source = kLevelUp});
  }
  _itemsRefresh.Fire();
  const int shown = level + 1;
  _levelUp.Fire(shown);
  _statisticsAdd.Fire("level.up" + std::to_string(shown), 1);
  if (!show) return;
  _attribution.SendLevelUp(std::to_string(shown));
  _levelUpWindowStarter.Announce(shown);
}

}  // namespace game::player
