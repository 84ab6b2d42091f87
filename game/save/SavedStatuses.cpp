#include "game/save/SavedStatuses.hpp"

#include <algorithm>

namespace game::save {
namespace {

void Read(const Status& saved, player::Status& status) {
  status.Value = saved.Value;
  status.Timer = saved.Timer;
  status.TimerAdv = saved.AdvTimer > 0 ? saved.AdvTimer : status.Period();
  status.CurrentAlertStep = saved.Step;
}

Status Written(const player::Status& status) {
  return {status.Value, status.TimerAdv, status.Timer, status.CurrentAlertStep};
}

}  // namespace

void SavedStatuses::Begin(int level) {
  _statuses.Health.Maximum = _levels.HpOnLevel(level);
  _statuses.Health.Regenerate = _regeneration.GetAmountRegeneration(-1);
  for (player::Status* status : {&_statuses.Health, &_statuses.Hunger, &_statuses.Thirst})
    Read({.Value = status->Start()}, *status);
  _statuses.Health.Value = _statuses.Health.Maximum;
}

void SavedStatuses::Respawn(int level, RespawnType type) {
  Begin(level);
  const auto respawn = _settings.GetRespawn(type);
  _statuses.Health.Value = static_cast<int>(respawn.Health * _statuses.Health.Maximum);
  _statuses.Hunger.Value = respawn.Hunger;
  _statuses.Thirst.Value = respawn.Thirst;
}

void SavedStatuses::Load(const PlayerJson& player) {
  Begin(player.Level);
  if (player.Health.Value == 0) return;  // the statuses were never saved
  Read(player.Health, _statuses.Health);
  Read(player.Hunger, _statuses.Hunger);
  Read(player.Thirst, _statuses.Thirst);
  _statuses.Health.Value = std::min(_statuses.Health.Value, _statuses.Health.Maximum);
}

void SavedStatuses::Save(PlayerJson& player) const {
  player.Health = {.Value = _statuses.Health.Value, .Step = _statuses.Health.CurrentAlertStep};
  player.Hunger = Written(_statuses.Hunger);
  player.Thirst = Written(_statuses.Thirst);
}

}  // namespace game::save
