// The shared values of the game scene. A value of a feature's own type is declared beside that type.
#pragma once

#include <glm/vec3.hpp>

#include "game/core/Observable.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/ScreenState.hpp"

namespace game::core {

inline constexpr SharedValue<PositionType> kPlayerPosition{"PlayerPosition"};
inline constexpr SharedValue<MapPoint> kPlayerMapPoint{"PlayerPositionMapPoint"};
inline constexpr SharedValue<ScreenState> kScreenState{"ScreenState"};
inline constexpr SharedValue<bool> kUseActivity{"UseActivity"};  // true while the hook is out
inline constexpr SharedValue<std::string> kStartedQuest{"QuestStartUid"};
// Seconds. A float would stop growing after some days of play.
inline constexpr SharedValue<double> kWorldTime{"WorldTime"}, kTotalPlayerTime{"TotalPlayerTime"};
inline constexpr SharedValue<glm::vec3> kPlayerVelosity{"PlayerVelosity"};  // metres a second; z is ahead
inline constexpr SharedValue<int> kHour{"Hour"}, kMinute{"Minute"};

}  // namespace game::core
