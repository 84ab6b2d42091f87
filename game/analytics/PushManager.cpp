#include "game/analytics/PushManager.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"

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

PushManager::PushManager() {
  Controller.CancelAllPush();
  engine::Bound<engine::Native>().Provide(
      "PushListener", [this](std::string_view method, const auto& values) {
        if (!values.empty()) OnMessage(method, engine::Native::As<std::string>(values.front()));
        return engine::NativeValue();
      });
}

void PushManager::OnMessage(std::string_view method, const std::string& message) const {
  if (method == "PUSHED_REMOTE") return OnRemotePushClicked(message);
  if (method != "PUSHED_LOCAL") return;
  if (const auto id = engine::ToNumber<int>(message)) return OnLocalPushClicked(*id);
  engine::LogError("[PushManager]: no number: " + message);
}

void PushManager::OnLocalPushClicked(int id) const {
  engine::LogInfo("[PushManager]: OnLocalPushClicked = " + std::to_string(id));
  if (OnLocalOpened) OnLocalOpened(id);
}

void PushManager::OnRemotePushClicked(const std::string& extra) const {
  engine::LogInfo("[PushManager]: OnRemotePushClicked = " + extra);
  if (OnRemoteOpened) OnRemoteOpened(extra);
}

}  // namespace game::analytics
