// Sends events of the game to the main analytics service.
#pragma once

#include <concepts>
#include <string>

#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "engine/services/Analytics.hpp"

namespace engine {
class SettingsStore;
}

namespace game::analytics {

class AnalyticsManager : public engine::IInitializable {
 public:
  /// Reports every third start of the game as a conversion.
  void Initialize() override;

  void Event(const std::string& value, const engine::EventValues& data = {});
  template <std::convertible_to<std::string> Text>
  void Event(const std::string& value, const Text& param) {
    Event(value, engine::EventValues{{std::string(param), ""}});
  }

 private:
  engine::Analytics& _analytics = engine::Bound();
  engine::SettingsStore& _settings = engine::Bound();
};

}  // namespace game::analytics
