// Notifications of the device that call the player back to the game, such as when a station is done.
#pragma once

#include <functional>

#include "engine/services/Native.hpp"
#include "engine/services/Notifications.hpp"
#include "game/core/TimeProvider.hpp"

namespace game::analytics {

struct IPushController {
  virtual ~IPushController() = default;
  // Delays are in seconds. Without a delay `SendPush` does nothing.
  virtual void SendPush(int id, const std::string& title, const std::string& message, std::int64_t delay) = 0;
  virtual void SendRepeatPush(int id, const std::string& title, const std::string& message,
                              std::int64_t startDelay, std::int64_t repeatDelay, int repeatCount) = 0;
  /// Sends the notification when the device's clock next shows this hour.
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

/// Cancels all notifications when the game starts, and tells which one the player has pressed.
class PushManager {
 public:
  PushManager();

  LocalPushController Controller;
  // Called when the player has pressed a notification: one of `Controller` with this id, or one that a server
  // has sent with this content. The game sets neither at present.
  std::function<void(int id)> OnLocalOpened;
  std::function<void(const std::string& extra)> OnRemoteOpened;

 private:
  void OnMessage(std::string_view method, const std::string& message) const;
  void OnLocalPushClicked(int id) const;
  void OnRemotePushClicked(const std::string& extra) const;
};

}  // namespace game::analytics
