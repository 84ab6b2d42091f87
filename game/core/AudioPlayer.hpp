// Plays the short sounds of a scene, named by a SoundType or given as a clip. They may overlap.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/scene/Object.hpp"

namespace game::core {

enum class SoundType {
  Consume,
  DoveDestroyed,
  DoveGetDamage,
  SharkGetDamage,
  PlayerGetDamage,
  SharkHit,
  Click,
  Refusal,
  Drink,
  Heal,
  Close,
  Move,
  Craft,
  Repair,
  Remove,
  Pay,
  Earn,
  NewQuest,
  Lockpick,
  BunkerDoor,
};
NAMES(SoundType, Consume, DoveDestroyed, DoveGetDamage, SharkGetDamage, PlayerGetDamage, SharkHit, Click,
      Refusal, Drink, Heal, Close, Move, Craft, Repair, Remove, Pay, Earn, NewQuest, Lockpick, BunkerDoor)

/// Plays through the AudioSource on the same object.
class AudioPlayer : public engine::Component {
 public:
  /// Plays the sound by the AudioPlayer of the scene, if there is one.
  static void PlayInScene(SoundType sound);
  void Play(SoundType sound);
  void Play(const engine::ClipRef& clip);
  void Stop() { _source->Stop(); }
  bool IsPlay() const { return _source->IsPlaying(); }
  const std::string& ClipName() const { return engine::NameOf(_source->LastClip()); }

 private:
  struct AudioValue {
    SoundType Uid = SoundType::Consume;
    engine::ClipRef Clip;
    FIELDS(AudioValue, Uid, Clip)
  };

  void OnCreated() override { _source = Owner().FindOrAdd<engine::AudioSource>(); }

  std::vector<AudioValue> _values;
  engine::Ref<engine::AudioSource> _source;
  FIELDS(AudioPlayer, _values)
};

/// Sets the volumes of the two mixers in decibels, for the player's options and during advertisements.
struct ZiriDezevUvevo {
  std::string Sounds = "Sound", Music = "Music";

  void SetSoundsVolume(float volume) const { engine::SetMixerVolume(Sounds, volume); }
  void SetMusicVolume(float volume) const { engine::SetMixerVolume(Music, volume); }
  void SetVolumeForAllMixers(float volume) const {
    SetSoundsVolume(volume);
    SetMusicVolume(volume);
  }
  FIELDS(ZiriDezevUvevo, Sounds, Music)
};

}  // namespace game::core
