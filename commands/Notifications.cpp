// Reports the notifications that the device would show if the game went to the background now.
#include "engine/services/Notifications.hpp"

#include "engine/app/AppEvents.hpp"
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/TimeUtil.hpp"

namespace notifications_scripts {

std::string Tell() {
  engine::Container& run = engine::Scenes::RunServices();
  auto& paused = run.Get<engine::AppPaused>();
  paused.Fire(true);
  std::string text;
  for (const engine::Notification& each : run.Get<engine::Notifications>().Expected())
    text += std::to_string(each.Id) + " in " + std::to_string(each.Delay / 3600) + " h " +
            game::core::TimeUtil::GetHMS(static_cast<int>(each.Delay % 3600)) + ": " + each.Title + ": " +
            each.Message + "\n";
  paused.Fire(false);
  return text + std::to_string(run.Get<engine::Notifications>().Expected().size()) + " are left";
}

const engine::script::Report kNotifications("notifications", Tell);

}  // namespace notifications_scripts
