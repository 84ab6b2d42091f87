// Sends the game's events to the analytics that know every player's device.
#pragma once

#include <concepts>
#include <string>

#include "engine/container/Life.hpp"
#include "engine/services/Analytics.hpp"

namespace engine {
class SettingsStore;
}

namespace game::analytics {

class AnalyticsManager : public engine::IInitializable {
 public:
  AnalyticsManager(engine::Analytics& analytics, engine::SettingsStore& settings)
      : _analytics(analytics), _settings(settings) {}

  /// Every third start of the game is a conversion.
  void Initialize() override;

  void Event(const std::string& value, const engine::EventValues& data = {});
  template <std::convertible_to<std::string> Text>
  void Event(const std::string& value, const Text& param) {
    Event(value, engine::EventValues{{std::string(param), ""}});
  }

 private:
  engine::Analytics& _analytics;
  engine::SettingsStore& _settings;
};

}  // namespace game::analytics
