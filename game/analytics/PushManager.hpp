// Messages of the device that bring the player back. They are planned when the game goes to the background,
// and none is pending during play.
#pragma once

#include <functional>

#include "engine/services/Native.hpp"
#include "engine/services/Notifications.hpp"
#include "game/core/TimeProvider.hpp"

namespace game::analytics {

struct IPushController {
  virtual ~IPushController() = default;
  // Delays are seconds. One that lies in the past is dropped.
  virtual void SendPush(int id, const std::string& title, const std::string& message, std::int64_t delay) = 0;
  virtual void SendRepeatPush(int id, const std::string& title, const std::string& message,
                              std::int64_t startDelay, std::int64_t repeatDelay, int repeatCount) = 0;
  /// When the device's clock next shows this hour.
  virtual void SendPushInHour(int id, const std::string& title, const std::string& message, int hour) = 0;
  virtual void CancelPush(int id) = 0;
  virtual void CancelAllPush() = 0;
};

class LocalPushController : public IPushController {
 public:
  void SendPush(int id, const std::string& title, const std::string& message, std::int64_t delay) override;
  void SendRepeatPush(int id, const std::string& title, const std::string& message, std::int64_t startDelay,
                      std::int64_t repeatDelay, int repeatCount) override;
  void SendPushInHour(int id, const std::string& title, const std::string& message, int hour) override;
  void CancelPush(int id) override { _device.Stop(id); }
  void CancelAllPush() override { _device.StopAll(); }

 private:
  engine::Notifications& _device = engine::Bound();
};

/// Cancels the messages of the last time when the game starts, and hears which one the player has pressed.
class PushManager {
 public:
  PushManager();

  LocalPushController Controller;
  // The player came back by pressing a message: one of `Controller`, told by its id, or one that was sent to
  // the device, told by what it carried.
  std::function<void(int id)> OnLocalOpened;
  std::function<void(const std::string& extra)> OnRemoteOpened;

 private:
  void Hear(std::string_view method, const std::string& message) const;
  void OnLocalPushClicked(int id) const;
  void OnRemotePushClicked(const std::string& extra) const;
};

}  // namespace game::analytics
