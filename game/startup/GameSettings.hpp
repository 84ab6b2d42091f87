// The player's options. Each applies at once; `Save` keeps them.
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
  void SetLanguage(ui::Language language);
  void NextLanguage();
  void PrevLanguage();

  bool Vibration() const { return _settings.Vibration; }
  bool Graphics() const { return _settings.CellShader; }
  bool Fps() const { return _settings.FpsOn; }
  // Each switches its option and returns the new value.
  bool SetVibration() { return _settings.Vibration = !_settings.Vibration; }
  bool SetGraphics();
  bool ChangeFps();

  void Store();  // keeps them in the record, which the next save writes
  void Save();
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
  void ApplyFps() const;
  void KeepLanguage();

  core::IDataService& _data = engine::Bound();
  const core::ZiriDezevUvevo& _mixer = engine::Bound();
  ui::JoysPlayer& _joys;
  ui::ILocalizationLanguage& _localization = engine::Bound();
  InnerSettings _settings;
};

}  // namespace game::startup
