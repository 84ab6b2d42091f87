#include "game/player/LowStatusManager.hpp"

#include "game/items/Items.hpp"

namespace game::player {

LowStatusManager::LowStatusManager(PlayerStatus& statuses, const EventParams& params,
                                   hud::AlertsShow& alertsShow, core::Consume& consume, ui::Pause& pause)
    : _statuses(statuses), _alertsShow(alertsShow) {
  for (const EventMessageParam& param : params.Params) _params.push_back({param});
  consume.Listen(this, &LowStatusManager::CheckStatusOnConsume);
  pause.Listen(this, &LowStatusManager::OnPause);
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

/// One notice a frame, the first that is due.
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
  _alertsShow.Fire(status.Uid() + "0");
  _isAlert0 = false;
}

}  // namespace game::player
