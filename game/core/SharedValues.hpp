// The shared values of the game scene. One of a feature's own type stands beside that type.
#pragma once

#include "game/core/Observable.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/ScreenState.hpp"

namespace game::core {

inline constexpr SharedValue<PositionType> kPlayerPosition{"PlayerPosition"};
inline constexpr SharedValue<MapPoint> kPlayerMapPoint{"PlayerPositionMapPoint"};
inline constexpr SharedValue<ScreenState> kScreenState{"ScreenState"};
inline constexpr SharedValue<bool> kUseActivity{"UseActivity"};  // the hands are busy
inline constexpr SharedValue<std::string> kStartedQuest{"QuestStartUid"};
inline constexpr SharedValue<float> kWorldTime{"WorldTime"}, kTotalPlayerTime{"TotalPlayerTime"};  // seconds
inline constexpr SharedValue<int> kHour{"Hour"}, kMinute{"Minute"};

}  // namespace game::core
