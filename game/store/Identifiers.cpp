#include "game/store/Identifiers.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"

namespace game::store {

void Identifiers::Init(std::function<void()> onInit) {
  _logins.RequestDeviceId(this, [this](const auto& id, const auto& error) { OnRequest(id, error); });
  _logins.RequestAdvertisingId(this, [this, onInit](const std::string& id, const std::string& error) {
    if (!error.empty()) engine::LogInfo("no id for advertisements: " + error);
    DeviceId = id;
    if (onInit) onInit();
  });
}

void Identifiers::OnRequest(const std::string& id, const std::string& error) {
  MetricsDeviceId = error.empty() ? id : "";
  if (!error.empty()) engine::LogError(engine::Format("[Poldra] Identifiers OnRequest Error = {0}!", error));
}

}  // namespace game::store
