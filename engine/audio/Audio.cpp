#include "engine/audio/Audio.hpp"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

#include "engine/audio/AudioDevice.hpp"
#include "engine/audio/Clips.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/SeparateWorld.hpp"

namespace engine {
namespace {

std::map<std::string, float>& Mixers() {
  static auto& mixers = *new std::map<std::string, float>;
  return mixers;
}

std::function<void(const AudioSource&)>& Listener() {
  static auto& listener = *new std::function<void(const AudioSource&)>;
  return listener;
}

constexpr double kMoment = 0.08;  // seconds; sounds that begin nearer to each other are heard as one

/// The factor for a mixer's volume. It is 1 at 8 decibels, which is as far as the player's options go.
float Loudness(float decibels) { return decibels <= -80 ? 0 : std::pow(10.f, (decibels - 8) / 20); }

}  // namespace

void SetMixerVolume(const std::string& mixer, float decibels) {
  Mixers()[mixer] = std::clamp(decibels, -80.f, 20.f);
}

float MixerVolume(const std::string& mixer) {
  const auto volume = Mixers().find(mixer);
  return volume == Mixers().end() ? 0 : volume->second;
}

void ListenToSounds(std::function<void(const AudioSource&)> listener) { Listener() = std::move(listener); }

/// One sound of a source. The game's clock tells when it is over, not the sound device.
struct AudioSource::Voice {
  ClipRef clip = nullptr;
  float volume = 1;
  float change = 0;     // of the volume in a second, while it fades
  bool isMain = false;  // played by `Play` or `FadeTo`; a source has one at most
  bool loop = false;
  double end = 0;  // in the seconds of `AudioTime`
  Channel channel = {};

  /// Whether another take follows this one, as in a loop of several takes.
  bool HasMore() const { return loop && clip->takes.size() > 1; }
  void Begin() {
    clip->crowd = AudioTime() - clip->begun < kMoment ? clip->crowd + 1 : 1;
    clip->begun = AudioTime();
    if (!isMain) volume /= static_cast<float>(clip->crowd);
    channel = Channel(*clip, loop && !HasMore());
    end = AudioTime() + channel.Seconds();
  }
  bool HasJustBegun() const { return end - AudioTime() > channel.Seconds() - kMoment; }
  bool IsOver() const { return (!loop && AudioTime() >= end) || (change < 0 && volume <= 0); }
};

AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

void AudioSource::Start(Voice voice, ClipRef clip) {
  if (!clip || !IsRunning()) return;
  Resume();
  voice.clip = _last = std::move(clip);
  voice.Begin();
  _voices.push_back(std::move(voice));
  UpdateVolume();
  if (Listener()) Listener()(*this);
}

void AudioSource::Play() { Play(Clip); }

void AudioSource::Play(ClipRef clip) {
  for (const Voice& voice : _voices)
    if (voice.isMain) voice.channel.Stop(Fall);
  std::erase_if(_voices, [](const Voice& voice) { return voice.isMain; });
  const bool rises = Rise > 0;
  Start({.volume = rises ? 0.f : 1.f, .change = rises ? 1 / Rise : 0, .isMain = true, .loop = Loop},
        std::move(clip));
}

/// A sound that is asked for twice at the same moment plays once, as when two windows close. While nobody
/// plays the game it is left out, as nobody wants to hear it later.
void AudioSource::PlayOnce(const ClipRef& clip, float volume) {
  const bool isThere = std::any_of(_voices.begin(), _voices.end(), [&](const Voice& voice) {
    return voice.clip == clip && voice.HasJustBegun();
  });
  if (!isThere && !IsAudioPaused()) Start({.volume = volume}, clip);
}

void AudioSource::PlaySound(std::string name) {
  static std::set<std::string> unknown;
  const ClipRef clip = FindClip(name);
  if (!clip && unknown.insert(name).second) LogError(Owner().Name() + ": no sound is called " + name);
  PlayOnce(clip);
}

void AudioSource::FadeTo(ClipRef clip, double seconds) {
  const float change = seconds > 0 ? static_cast<float>(1 / seconds) : 1e6f;
  for (Voice& voice : _voices) {
    if (!voice.isMain) continue;
    if (voice.clip == clip) return;
    voice.isMain = false;
    voice.change = -change;
  }
  Start({.volume = 0, .change = change, .isMain = true, .loop = Loop}, std::move(clip));
}

void AudioSource::Stop() {
  for (const Voice& voice : _voices) voice.channel.Stop(Fall);
  _voices.clear();
  _pausedAt = -1;
}

void AudioSource::Pause() {
  if (_pausedAt >= 0) return;
  _pausedAt = AudioTime();
  for (const Voice& voice : _voices) voice.channel.SetPaused(true);
}

void AudioSource::Resume() {
  if (_pausedAt < 0) return;
  const double away = AudioTime() - std::exchange(_pausedAt, -1);
  for (Voice& voice : _voices) {
    voice.end += away;
    voice.channel.SetPaused(false);
  }
}

bool AudioSource::IsPlaying() const {
  return _pausedAt < 0 &&
         std::any_of(_voices.begin(), _voices.end(), [](const Voice& voice) { return !voice.IsOver(); });
}

void AudioSource::OnFrame() {
  if (_pausedAt >= 0 || IsAudioPaused()) return;
  for (Voice& voice : _voices) {
    if (voice.isMain && voice.channel.IsLost()) voice.Begin();
    if (voice.change != 0)
      voice.volume = std::clamp(voice.volume + voice.change * clock::RealDelta(), 0.f, 1.f);
    if (voice.HasMore() && AudioTime() >= voice.end + Rest) voice.Begin();
  }
  std::erase_if(_voices, [](const Voice& voice) {
    if (voice.IsOver() && voice.change < 0) voice.channel.Stop(0);
    return voice.IsOver();
  });
  UpdateVolume();
}

float AudioSource::Nearness() const {
  const Camera* const ears = Reach > 0 ? Camera::Main() : nullptr;
  if (!ears) return 1;
  return std::max(0.f, 1 - glm::distance(Owner().Position(), ears->Owner().Position()) / Reach);
}

/// Sets how loud the sounds are on the left and on the right.
void AudioSource::UpdateVolume() const {
  const bool isStill =
      clock::Scale() == 0 && !SeparateWorld::WorldOf(Owner());  // paused, as while a film plays
  float left = Muted || isStill ? 0 : Volume * Loudness(MixerVolume(Mixer)), right = left;
  const Camera* const ears = Reach > 0 ? Camera::Main() : nullptr;
  if (ears) {
    const glm::vec3 way = Owner().Position() - ears->Owner().Position();
    const float distance = glm::length(way);
    const float near = Nearness();
    const float side = distance > 0.1f ? glm::dot(way / distance, ears->Owner().Right()) : 0;
    left *= near * near * std::min(1.f, 1 - 0.7f * side);
    right *= near * near * std::min(1.f, 1 + 0.7f * side);
  }
  for (const Voice& voice : _voices) voice.channel.SetVolume(left * voice.volume, right * voice.volume);
}

void AudioSource::OnEnabled() {
  if (PlayAtOnce) Play();
}
void AudioSource::OnDisabled() { Stop(); }

COMPONENT(AudioSource)

}  // namespace engine
