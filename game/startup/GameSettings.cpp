#include "game/startup/GameSettings.hpp"

#include <algorithm>
#include <cmath>

#include "engine/app/Device.hpp"
#include "engine/graphics/Renderer.hpp"

namespace game::startup {
namespace {

constexpr const char* kSaveKey = "Settings.All";

/// The volume in decibels. Above a `volume` of 0.4 recordings are amplified.
float ToDecibels(float volume) {
  return std::clamp(20 * std::log10(2.5f * std::max(volume, 0.f)), -80.f, 20.f);
}

}  // namespace

GameSettings::GameSettings()
    : _joys(engine::Bound<ui::JoysPlayerSettings>().Joys()),
      _settings(_data.GetObject(kSaveKey, InnerSettings{.Language = _localization.CurrentLanguage()})) {
  Apply();
}

void GameSettings::Apply() {
  _joys.SetSensitivity(_settings.Sensitivity);
  _mixer.SetSoundsVolume(ToDecibels(_settings.Volume));
  _mixer.SetMusicVolume(ToDecibels(_settings.Volume2));
  _localization.SetCurrentLanguage(_settings.Language);
  engine::Renderer::SetAntialiasing(_settings.CellShader);
  ApplyFps();
}

void GameSettings::ApplyFps() const { engine::device::SetFrameRate(_settings.FpsOn ? 60 : 30); }

void GameSettings::Store() { _data.SetObject(kSaveKey, _settings); }

void GameSettings::Save() {
  Store();
  _data.Save(false);
}

void GameSettings::SetVolume1(float volume) {
  _settings.Volume = volume;
  _mixer.SetSoundsVolume(ToDecibels(volume));
  Store();
}

void GameSettings::SetVolume2(float volume) {
  _settings.Volume2 = volume;
  _mixer.SetMusicVolume(ToDecibels(volume));
  Store();
}

void GameSettings::SetSensitivity(float sensitivity) {
  _settings.Sensitivity = sensitivity;
  _joys.SetSensitivity(sensitivity);
  Store();
}

void GameSettings::NextLanguage() {
  _localization.NextLanguage();
  KeepLanguage();
}

void GameSettings::PrevLanguage() {
  _localization.PreviousLanguage();
  KeepLanguage();
}

void GameSettings::KeepLanguage() {
  _settings.Language = _localization.CurrentLanguage();
  Save();
}

bool GameSettings::SetVibration() {
  _settings.Vibration = !_settings.Vibration;
  Store();
  return _settings.Vibration;
}

bool GameSettings::SetGraphics() {
  _settings.CellShader = !_settings.CellShader;
  engine::Renderer::SetAntialiasing(_settings.CellShader);
  Store();
  return _settings.CellShader;
}

bool GameSettings::ChangeFps() {
  _settings.FpsOn = !_settings.FpsOn;
  ApplyFps();
  Store();
  return _settings.FpsOn;
}

void GameSettings::HandleVibration() const {
  if (_settings.Vibration) engine::device::Vibrate();
}

}  // namespace game::startup
