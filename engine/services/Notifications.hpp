// Messages that the device shows outside the game when they are due, also while nobody plays. They are kept
// between runs.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/container/LifeCycle.hpp"
#include "engine/services/Phone.hpp"

namespace engine {

struct Notification {
  int Id = 0;
  std::string Title, Message;
  std::int64_t Delay = 0;  // in seconds
  std::int64_t Every = 0;  // seconds between repeats
  int Times = 1;
};

class Notifications : public ITickable {
 public:
  /// Replaces an earlier notification with the same id.
  virtual void Start(const Notification& notification) = 0;
  virtual void Stop(int id) = 0;
  virtual void StopAll() = 0;
  /// All notifications that are still to come, in the order in which they were started.
  virtual std::vector<Notification> Expected() const = 0;
};

/// The messages appear only while the program runs, also in the background.
std::unique_ptr<Notifications> MakeDesktopNotifications(Phone& phone);

}  // namespace engine
