#include "game/analytics/PushManager.hpp"

namespace game::analytics {

void LocalPushController::SendPush(int id, const std::string& title, const std::string& message,
                                   std::int64_t delay) {
  if (delay > 0) SendRepeatPush(id, title, message, delay, 0, 1);
}

void LocalPushController::SendRepeatPush(int id, const std::string& title, const std::string& message,
                                         std::int64_t startDelay, std::int64_t repeatDelay, int repeatCount) {
  _device.Start({.Id = id,
                 .Title = title,
                 .Message = message,
                 .Delay = startDelay,
                 .Every = repeatDelay,
                 .Times = repeatCount});
}

void LocalPushController::SendPushInHour(int id, const std::string& title, const std::string& message,
                                         int hour) {
  constexpr std::int64_t kHour = 60 * 60, kDay = 24 * kHour;
  const std::int64_t now = core::BaseTimeProvider::GetSecond(engine::clock::Local()) % kDay;
  const std::int64_t delay = hour * kHour - now;
  SendRepeatPush(id, title, message, delay < 0 ? delay + kDay : delay, 0, 1);
}

}  // namespace game::analytics
