#include "game/player/LowStatusManager.hpp"

#include "game/items/Items.hpp"

namespace game::player {

LowStatusManager::LowStatusManager() {
  for (const EventMessageParam& param : engine::Bound<const EventParams>().Params) _params.push_back({param});
  engine::Bound<core::Consume>().Listen(this, &LowStatusManager::CheckStatusOnConsume);
  engine::Bound<core::Pause>().Listen(this, &LowStatusManager::OnPause);
}

void LowStatusManager::Step() {
  CheckStatusFor0(_statuses.Hunger);
  CheckStatusFor0(_statuses.Thirst);
  CheckStatusForEvents(_statuses.Hunger);
  CheckStatusForEvents(_statuses.Thirst);
}

void LowStatusManager::CheckStatusFor0(const Status& status) {
  if (_isAlert0 || status.Normalized() > 0) return;
  for (const Param& param : _params) {
    if (param.EventParam.Status != status.Uid()) continue;
    _isAlert0 = true;
    return _alertsShow.Fire(status.Uid() + "0");
  }
}

bool LowStatusManager::CheckStatus(Status& status) {
  if (status.Normalized() > status.CurrentAlertNormilized()) return false;
  ++status.CurrentAlertStep;
  return true;
}

/// Shows one notice a frame for each status, the first that is due.
void LowStatusManager::CheckStatusForEvents(const Status& status) {
  for (Param& param : _params) {
    const EventMessageParam& event = param.EventParam;
    if (event.Status != status.Uid() || param.IsHappen || event.Value < status.Normalized()) continue;
    param.IsHappen = true;
    return _alertsShow.Fire(event.Status + event.MessageKey);
  }
}

void LowStatusManager::CheckStatusOnConsume(const items::Item& item) {
  if (item.OnConsume.Hunger > 0) Fed(_statuses.Hunger, item.OnConsume.Hunger);
  if (item.OnConsume.Thirst > 0) Fed(_statuses.Thirst, item.OnConsume.Thirst);
}

void LowStatusManager::Fed(const Status& status, int amount) {
  const float reached = status.Normalized() + (status.Maximum > 0 ? 1.f * amount / status.Maximum : 0);
  for (Param& param : _params)
    if (param.EventParam.Status == status.Uid() && param.EventParam.Value < reached) param.IsHappen = false;
  _isAlert0 = false;
}

}  // namespace game::player
