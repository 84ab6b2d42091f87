// Sounds that things of a scene make by themselves, and the waves that show one.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/interface/Controls.hpp"
#include "game/core/WindowSignals.hpp"

namespace game::startup {

/// One clip after the other, drawn at random.
class RandomSound : public engine::Component {
 private:
  void OnStarted() override { Run(PlayOn()); }
  engine::Routine PlayOn();

  engine::Ref<engine::AudioSource> _audioSource;
  std::vector<engine::ClipRef> _sounds;
  FIELDS(RandomSound, _audioSource, _sounds)
};

/// Holds a source while a window is open.
class CitySounds : public engine::Component {
 public:
  void Inject(core::Pause& onPause);

 private:
  void OnPause(bool isPause);

  engine::Ref<engine::AudioSource> _cityAudioSource;
  FIELDS(CitySounds, _cityAudioSource)
};

/// Waves that run out of a telephone, one picture after the other.
class PhoneCallSounds : public engine::Component {
 private:
  void OnStarted() override;
  void Begin(engine::Image& image, float startX);

  bool _left = false;  // where they run to
  FIELDS(PhoneCallSounds, _left)
};

}  // namespace game::startup
