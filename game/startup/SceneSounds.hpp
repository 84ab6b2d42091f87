// Sounds that things of a scene make by themselves, and the waves that show one.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/base/Clock.hpp"
#include "engine/interface/Controls.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/WindowSignals.hpp"

namespace game::startup {

/// One clip after the other, drawn at random: birds by day, thunder in a shower.
class RandomSound : public engine::Component {
 public:
  void Inject(core::ObserverManager& observerManager) { _hour = core::kHour.Read(observerManager); }

 private:
  void OnCreated() override;
  void OnEnabled() override { _next = engine::clock::Real() + Pause(); }
  void OnFrame() override;
  double Pause() const;

  engine::Ref<engine::AudioSource> _audioSource;  // the one on the same object when none is given
  std::vector<engine::ClipRef> _sounds;
  glm::vec2 _pause{0};       // the least and the most seconds between two
  glm::ivec2 _hours{0, 24};  // from, until; past midnight when the first is the later one

  std::shared_ptr<core::IObserverLite<int>> _hour;  // none while what it belongs to is only about to be built
  double _next = 0;                                 // in real time
  FIELDS(RandomSound, _audioSource, _sounds, _pause, _hours)
};

/// Pauses a sound while a window is open.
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
