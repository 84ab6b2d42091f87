#include "game/player/PlayerStatus.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Log.hpp"
#include "engine/container/Bound.hpp"

namespace game::player {
namespace {

Status& Needed(std::vector<Status>& statuses, const char* uid) {
  for (Status& status : statuses)
    if (status.Uid() == uid) return status;
  throw std::logic_error("the statuses lack " + std::string(uid));
}

}  // namespace

float Status::CurrentAlertNormilized() const {
  const size_t step = CurrentAlertStep;
  return step < _settings.Alerts.size() ? _settings.Alerts[step] / 100.f : 0;
}

auto StatusesSettings::GetRespawn(save::RespawnType type) const -> Respawn {
  const auto respawn = std::find_if(RespawnsSettings.begin(), RespawnsSettings.end(),
                                    [=](const Respawn& each) { return each.Type == type; });
  if (respawn != RespawnsSettings.end()) return *respawn;
  engine::LogError("[StatusesSettings] can't find RespawnType." + std::string(engine::NameOf(type)));
  return {};
}

PlayerStatus::PlayerStatus()
    : Statuses(engine::Bound<const StatusesSettings>().Settings.begin(),
               engine::Bound<const StatusesSettings>().Settings.end()),
      Health(Needed(Statuses, HEALTH)),
      Hunger(Needed(Statuses, HUNGER)),
      Thirst(Needed(Statuses, THIRST)) {
  Hunger.Maximum = Thirst.Maximum = 100;
}

Status* PlayerStatus::GetStatus(const std::string& uid) {
  const auto status =
      std::find_if(Statuses.begin(), Statuses.end(), [&](const Status& each) { return each.Uid() == uid; });
  return status == Statuses.end() ? nullptr : &*status;
}

}  // namespace game::player
