// The two ids by which services know this device.
#pragma once

#include <functional>
#include <string>

#include "engine/container/Bound.hpp"
#include "engine/services/Logins.hpp"

namespace game::store {

class Identifiers : public engine::IInitializable, public engine::Alive {
 public:
  void Initialize() override { Init(); }
  /// Asks for both ids. `onInit` is called when the id for advertisements has arrived, or can't be had.
  void Init(std::function<void()> onInit = nullptr);

  // Both are empty until they have arrived.
  std::string DeviceId;         // for advertisements
  std::string MetricsDeviceId;  // of this installation, for analytics and the cloud save

 private:
  void OnRequest(const std::string& id, const std::string& error);

  engine::Logins& _logins = engine::Bound();
};

}  // namespace game::store
