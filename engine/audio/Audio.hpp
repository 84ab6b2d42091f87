// Sounds. Everything works without a sound device: clips still have their length and sources their time.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.hpp"

namespace engine {

struct AudioClip;
using ClipRef = std::shared_ptr<const AudioClip>;  // in authored files the sound's name
void ReadValue(Reader& reader, ClipRef& clip);
void WriteValue(Writer& writer, ClipRef& clip);

/// None for an unknown name; playing none does nothing.
ClipRef FindClip(const std::string& name);
const std::string& NameOf(const ClipRef& clip);  // "" for none
double LengthOf(const ClipRef& clip);            // in seconds, 0 for none

/// Sources belong to a mixer by name. Its volume is in decibels, -80 to 20, and outlives scenes.
void SetMixerVolume(const std::string& mixer, float decibels);
float MixerVolume(const std::string& mixer);
/// For the frame loop: silences everything while nobody plays. `IsSilent` tells whether it does.
void SetSilent(bool silent);

class AudioSource;
/// From now on `listener` is called with the source of each sound that begins. For tests and scripts, which
/// play without a loudspeaker.
void ListenToSounds(std::function<void(const AudioSource&)> listener);

class AudioSource : public Component {
 public:
  AudioSource();
  ~AudioSource() override;

  void Play();  // its own clip, from the start
  void Play(ClipRef clip);
  void PlayOnce(const ClipRef& clip, float volume = 1);  // over whatever plays
  /// For animators: {"Time": 0.2, "Call": "PlaySound", "Text": "boar-attack"}.
  void PlaySound(std::string name);
  void Stop();
  void Pause();
  void Resume();           // where it was
  bool IsPlaying() const;  // anything
  float Nearness() const;  // of the main camera: 1 beside it, 0 where it can't be heard
  const ClipRef& LastClip() const { return _last; }
  /// Fades the old clip out and the new one in; does nothing when it plays already.
  void FadeTo(ClipRef clip, double seconds);

  void SetClip(ClipRef clip) { Clip = std::move(clip); }
  void SetVolume(float volume) { Volume = volume; }  // 0 to 1
  float GetVolume() const { return Volume; }
  void SetMuted(bool muted) { Muted = muted; }
  void SetLoop(bool loop) { Loop = loop; }

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;

  struct Voice;
  void Start(Voice voice, ClipRef clip);
  void UpdateVolume() const;

  std::vector<Voice> _voices;
  double _pausedAt = -1;  // in the seconds of `Heard`; below 0 while it isn't paused
  ClipRef Clip, _last;
  std::string Mixer = "Sound";
  float Volume = 1, Reach = 0;   // Reach: heard within this many metres of the main camera; 0 is everywhere
  float Rise = 0, Fall = 0.05f;  // seconds in which its own clip becomes loud, and everything dies away
  float Rest = 0;                // seconds between two takes of a loop
  bool Loop = false, PlayAtOnce = false, Muted = false;

  FIELDS(AudioSource, Clip, Mixer, Volume, Reach, Rise, Fall, Rest, Loop, PlayAtOnce, Muted)
  OPERATIONS(AudioSource, PlaySound)
};

}  // namespace engine
