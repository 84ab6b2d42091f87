// Health, hunger and thirst, as the screen shows them and a save keeps them. In play only the characteristics
// change these values.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Color.hpp"
#include "game/save/PlayerJson.hpp"

namespace game::player {

class Status {
 public:
  struct Settings {
    std::string Uid;
    int Maximum = 100, Start = 100;
    float PeriodAdv = 0;      // seconds with which `TimerAdv` begins
    int RegenerateValue = 0;  // how much a film restores
    engine::Gradient Gradient;
    std::vector<int> Alerts;  // the thresholds of warnings, in percent
    FIELDS(Settings, Uid, Maximum, Start, PeriodAdv, RegenerateValue, Gradient, Alerts)
  };

  explicit Status(const Settings& settings)
      : Maximum(settings.Maximum), Regenerate(settings.RegenerateValue), _settings(settings) {}

  const std::string& Uid() const { return _settings.Uid; }
  int Start() const { return _settings.Start; }
  float Period() const { return _settings.PeriodAdv; }

  float Normalized() const { return Maximum > 0 ? static_cast<float>(Value) / Maximum : 0; }
  float CurrentAlertNormilized() const;  // the next warning's threshold, 0 to 1
  engine::Color CurrentColor() const { return _settings.Gradient.At(Normalized()); }

  int Maximum, Regenerate;
  int Value = 0;  // callers that set it must keep it within `Maximum`
  float Timer = 0, TimerAdv = 0;
  int CurrentAlertStep = 0;

 private:
  const Settings& _settings;
};

struct StatusesSettings {
  struct Respawn {
    save::RespawnType Type = save::RespawnType::None;
    float Health = 1;  // of the maximum
    int Hunger = 100, Thirst = 100;
    FIELDS(Respawn, Type, Health, Hunger, Thirst)
  };

  std::vector<Status::Settings> Settings;
  std::vector<Respawn> RespawnsSettings;
  FIELDS(StatusesSettings, Settings, RespawnsSettings)

  /// How a player comes back; in full health when the type has no row, which the log tells.
  Respawn GetRespawn(save::RespawnType type) const;
};

class PlayerStatus {
 public:
  static constexpr const char *HEALTH = "Health", *HUNGER = "Hunger", *THIRST = "Thirst";

  /// Raises an error when the settings lack health, hunger or thirst.
  PlayerStatus();

  Status* GetStatus(const std::string& uid);

  std::vector<Status> Statuses;
  Status &Health, &Hunger, &Thirst;
};

}  // namespace game::player
