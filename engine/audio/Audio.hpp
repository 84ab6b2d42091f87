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
void ReadValue(JsonReader& reader, ClipRef& clip);
void WriteValue(JsonWriter& writer, ClipRef& clip);

/// Null for an unknown name. Playing null does nothing.
ClipRef FindClip(const std::string& name);
const std::string& NameOf(const ClipRef& clip);  // "" for null
double LengthOf(const ClipRef& clip);            // in seconds, 0 for null

/// Sets the volume of all sources that name this mixer, in decibels from -80 to 20. It stays when the scene
/// changes.
void SetMixerVolume(const std::string& mixer, float decibels);
float MixerVolume(const std::string& mixer);
/// For the frame loop: pauses all sounds while nobody plays, or lets them go on.
void SetAudioPaused(bool paused);

class AudioSource;
/// From now on `listener` is called with the source of each sound that begins. For tests and scripts, which
/// play without a loudspeaker.
void ListenToSounds(std::function<void(const AudioSource&)> listener);

class AudioSource : public Component {
 public:
  AudioSource();
  ~AudioSource() override;

  void Play();  // the source's own clip, from the start
  void Play(ClipRef clip);
  void PlayOnce(const ClipRef& clip, float volume = 1);  // together with whatever plays
  /// For animators: {"Time": 0.2, "Call": "PlaySound", "Text": "boar-attack"}.
  void PlaySound(std::string name);
  void Stop();
  void Pause();
  void Resume();           // goes on where it was paused
  bool IsPlaying() const;  // any clip, and isn't paused
  float Nearness() const;  // to the main camera: 1 beside it, 0 where nothing is heard
  const ClipRef& LastClip() const { return _last; }
  /// Fades the old clip out and `clip` in. Does nothing when `clip` plays already.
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
  double _pausedAt = -1;  // in the seconds of `AudioTime`; below 0 while it isn't paused
  ClipRef Clip, _last;
  std::string Mixer = "Sound";
  float Volume = 1, Reach = 0;   // Reach: heard within this many metres of the main camera; 0 is everywhere
  float Rise = 0, Fall = 0.05f;  // seconds in which a clip of `Play` gets loud, and a stopped one silent
  float Rest = 0;                // seconds between two takes of a loop
  bool Loop = false, PlayAtOnce = false, Muted = false;

  FIELDS(AudioSource, Clip, Mixer, Volume, Reach, Rise, Fall, Rest, Loop, PlayAtOnce, Muted)
  OPERATIONS(AudioSource, PlaySound)
};

}  // namespace engine
