#include "game/player/PlayerStatusManager.hpp"

#include <climits>

#include "engine/base/Clock.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::player {

PlayerStatusManager::PlayerStatusManager() {
  engine::Bound<core::Damage>().Listen(this, &PlayerStatusManager::OnDamage);
  engine::Bound<core::EffectDamage>().Listen(this, &PlayerStatusManager::OnEffectDamage);
  engine::Bound<core::Consume>().Listen(this, &PlayerStatusManager::OnConsume);
}

void PlayerStatusManager::OnDamage(bool activeDamage, std::string kind, int damage) {
  if (damage == 0 || core::SaveSwitches::SandboxEnabled) return;
  std::vector<std::string> cloths;
  if (activeDamage)
    for (const items::CellRef& cell : GetWholeClothes(_equipment)) cloths.push_back(cell->Thing()->GetUid());
  const double reduction = engine::Round(_armor.GetDamageReduction(cloths, _statuses.Health.Maximum));
  const int lost = std::max(damage - static_cast<int>(reduction), 1);
  _characteristics.Change(PlayerStatus::HEALTH, {EffectType::down, lost, INT_MIN, kind});
}

void PlayerStatusManager::OnEffectDamage(std::string kind, int amount) {
  if (core::SaveSwitches::SandboxEnabled) return;
  if (_statuses.Health.Value == 0) _die.Fire(kind);
  _settings.HandleVibration();
  _statistics.Fire("player.damage." + engine::Lower(kind), amount);
}

void PlayerStatusManager::OnConsume(const items::Item& item) {
  _statistics.Fire("achi.use." + item.GetUid(), 1);
  _changed.Fire(item.GetUid() + ".on");
}

void PlayerStatusManager::Tick() {
  for (Status* const status : {&_statuses.Hunger, &_statuses.Thirst})
    status->TimerAdv += engine::clock::Delta();
}

void HealthRegeneratorManager::Tick() {
  const double now = engine::clock::Game();
  const save::PlayerJson* const player = _players.GetPlayerJson();
  if (!_due) {
    if (player && _position->Value() == core::PositionType::Anchor)
      _due = now + _levels.GetTimeHp(player->Level);
  } else if (now > *_due) {
    _due.reset();
    _characteristics.Change(PlayerStatus::HEALTH, {EffectType::increment, 1, {}, "auto_regeneration"});
  }
}

}  // namespace game::player
