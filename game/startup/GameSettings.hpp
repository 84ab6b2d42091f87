// The player's options. Each applies at once, and is kept by the game's next save.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/core/DataService.hpp"
#include "game/ui/Joys.hpp"
#include "game/ui/Language.hpp"

namespace game::startup {

class GameSettings {
 public:
  GameSettings();

  // The volume of the sounds, then that of the music, from 0 to 1.
  float Volume1() const { return _settings.Volume; }
  float Volume2() const { return _settings.Volume2; }
  void SetVolume1(float volume);
  void SetVolume2(float volume);
  float Sensitivity() const { return _settings.Sensitivity; }
  void SetSensitivity(float sensitivity);
  ui::Language Language() const { return _settings.Language; }
  void NextLanguage();
  void PrevLanguage();

  bool Vibration() const { return _settings.Vibration; }
  bool Graphics() const { return _settings.CellShader; }
  bool Fps() const { return _settings.FpsOn; }
  // Each switches its option and returns the new value.
  bool SetVibration();
  bool SetGraphics();
  bool ChangeFps();

  void Save();                   // keeps them at once
  void HandleVibration() const;  // does nothing while the option is off

 private:
  struct InnerSettings {
    float Volume = 1, Sensitivity = 3;
    bool Vibration = false;
    bool CellShader = true;  // smooth edges
    bool FpsOn = true;       // 60 frames a second, otherwise 30
    ui::Language Language = ui::Language::English;
    float Volume2 = 1;
    FIELDS(InnerSettings, Volume, Sensitivity, Vibration, CellShader, FpsOn, Language, Volume2)
  };

  void Apply();
  /// Only for what the player has changed: stored options include the language, which then follows the
  /// device's no more.
  void Store();
  void ApplyFps() const;
  void KeepLanguage();

  core::IDataService& _data = engine::Bound();
  const core::ZiriDezevUvevo& _mixer = engine::Bound();
  ui::JoysPlayer& _joys;
  ui::ILocalizationLanguage& _localization = engine::Bound();
  InnerSettings _settings;
};

}  // namespace game::startup
