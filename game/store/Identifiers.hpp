// The two ids by which others know this device.
#pragma once

#include <functional>
#include <string>

#include "engine/container/Bound.hpp"
#include "engine/services/Logins.hpp"

namespace game::store {

class Identifiers : public engine::IInitializable, public engine::Alive {
 public:
  void Initialize() override { Init(); }
  /// Asks for both; `onInit` hears when the one for advertisements is there.
  void Init(std::function<void()> onInit = nullptr);

  // Empty until they have arrived.
  std::string DeviceId;         // for advertisements
  std::string MetricsDeviceId;  // of this installation; its cloud save goes by it too

 private:
  void OnRequest(const std::string& id, const std::string& error);

  engine::Logins& _logins = engine::Bound();
};

}  // namespace game::store
