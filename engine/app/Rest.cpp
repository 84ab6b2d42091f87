#include "engine/app/Rest.hpp"

#include <utility>

#include "engine/app/AppEvents.hpp"
#include "engine/app/SystemEvents.hpp"
#include "engine/base/RestTime.hpp"
#include "engine/network/Http.hpp"
#include "engine/scene/SceneLoading.hpp"
#include "engine/services/Notifications.hpp"

namespace engine {

bool Rest::Update() {
  const bool holds = GetWindowFocus() != WindowFocus::Focused && !IsSceneLoading();
  const bool isHidden = holds && GetWindowFocus() == WindowFocus::Minimized;
  const bool isNew = std::exchange(_holds, holds) != holds,
             hidesOrShows = std::exchange(_isHidden, isHidden) != isHidden;
  if (isNew || hidesOrShows) {
    if (isHidden) Tell<AppFocused>(false);
    if (hidesOrShows) Tell<AppPaused>(isHidden);
    if (!isHidden) Tell<AppFocused>(!holds);
  }
  return holds;
}

void Rest::GoOn(double seconds) {
  clock::AddRest(seconds);
  constexpr double kShort = 0.01, kLong = 0.2;  // seconds
  auto& http = Scenes::RunServices().Get<Http>();
  http.Poll();
  Scenes::RunServices().Get<Notifications>().Tick();
  Tell<AppResting>();
  AwaitSystemEvents(http.IsIdle() ? kLong : kShort);
}

}  // namespace engine
