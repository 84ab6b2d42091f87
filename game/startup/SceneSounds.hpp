// Sounds of a scene's objects and of what the player does, and the waves around a ringing telephone.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/base/Clock.hpp"
#include "engine/interface/Controls.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/WindowSignals.hpp"

namespace game::startup {

/// Plays random clips with pauses between them, such as birds by day or thunder in a shower.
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
  glm::vec2 _pause{0};       // the least and the most seconds between two clips
  glm::ivec2 _hours{0, 24};  // from, until; past midnight when the first hour is later
  float _around = 0;         // metres from the object's place, in random directions

  std::shared_ptr<core::IObserverLite<int>> _hour;  // the value is 0 in scenes without a clock
  double _next = 0;                                 // in real time
  glm::vec3 _place{0};
  FIELDS(RandomSound, _audioSource, _sounds, _pause, _hours, _around)
};

/// Plays a sound for what the player does, as statistics tell it. `Of` is the beginning of a statistic's
/// name, and the first one that fits is heard.
class StatisticSounds : public engine::Component {
 public:
  void Inject(core::StatisticsHappened& happened) {
    happened.Leave(this, &StatisticSounds::OnStatistic);
    happened.Listen(this, &StatisticSounds::OnStatistic);
  }

 private:
  struct Sound {
    std::string Of;
    engine::ClipRef Clip;
    FIELDS(Sound, Of, Clip)
  };
  void OnStatistic(std::string statistic, int total);

  std::vector<Sound> _sounds;
  FIELDS(StatisticSounds, _sounds)
};

/// Pauses a sound while a window is open. No template uses this at present.
class CitySounds : public engine::Component {
 public:
  void Inject(core::Pause& onPause);

 private:
  void OnPause(bool isPause);

  engine::Ref<engine::AudioSource> _cityAudioSource;
  FIELDS(CitySounds, _cityAudioSource)
};

/// Waves that run out of a telephone, one image after the other.
class PhoneCallSounds : public engine::Component {
 private:
  void OnStarted() override;
  void Begin(engine::Image& image, float startX);

  bool _left = false;  // the waves run to the left
  FIELDS(PhoneCallSounds, _left)
};

}  // namespace game::startup
