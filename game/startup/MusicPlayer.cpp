#include "game/startup/MusicPlayer.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/startup/Resources.hpp"

namespace game::startup {

COMPONENT(MusicPlayer)

void MusicPlayer::OnCreated() {
  SetVolume(_musicChannels, _volume);
  SetVolume(_randomSounds, _volumeRandomSounds * _coefRandomSounds);
  _timeRandomSounds = engine::clock::Real() + _randomSoundsEnableTimes.front();
}

void MusicPlayer::OnStarted() {
  if (_currentPlay == MusicType::None) Play(MusicType::Main, true);
}

void MusicPlayer::Play(MusicType music, bool withFading) {
  if (music == _currentPlay || _musicChannels.empty() || !_musicChannels.front()) return;
  _currentPlay = music;
  if (withFading) _currentChannel = (_currentChannel + 1) % _musicChannels.size();
  engine::AudioSource& channel = *_musicChannels[_currentChannel];
  channel.Play(GetClip(music));
  MuteRandomSounds(music != MusicType::Main);
  if (!withFading) return;
  _fadingVolume = 0;
  channel.SetVolume(0);
  _isFadingNow = true;
}

engine::ClipRef MusicPlayer::GetClip(MusicType type) {
  const std::string name(engine::NameOf(type));
  if (engine::ClipRef clip = ResourceManager::GetClip(ResourceFolders::Music, name)) return clip;
  engine::LogError(engine::Format("Type = {0} not found!", name));
  return ResourceManager::GetClip(ResourceFolders::Music, "Main");
}

void MusicPlayer::MuteRandomSounds(bool mute) {
  for (size_t index = 1; index < _randomSounds.size(); ++index) _randomSounds[index]->SetMuted(mute);
}

void MusicPlayer::OnFrame() {
  if (_isFadingNow) FadeMusic();
  if (engine::clock::Real() >= _timeRandomSounds) BeginSwell();
  if (_isFadingRandomSounds) Swell();
}

/// The old piece falls as the new one rises.
void MusicPlayer::FadeMusic() {
  _fadingVolume += _fadingSpeed * engine::clock::Frame();
  _isFadingNow = _fadingVolume < _volume;
  if (!_isFadingNow) _fadingVolume = _volume;
  SetVolume(_musicChannels, _volume - _fadingVolume);
  _musicChannels[_currentChannel]->SetVolume(_fadingVolume);
}

void MusicPlayer::BeginSwell() {
  _indexTimeRandomSounds = (_indexTimeRandomSounds + 1) % _randomSoundsEnableTimes.size();
  _timeRandomSounds = engine::clock::Real() + _randomSoundsEnableTimes[_indexTimeRandomSounds];
  _fadingVolumeRandomSoundsSign = 1;
  _isFadingRandomSounds = true;
}

void MusicPlayer::Swell() {
  float& volume = _fadingVolumeRandomSounds;
  volume += _fadingSpeedRandomSounds * _fadingVolumeRandomSoundsSign * engine::clock::Frame();
  if (_fadingVolumeRandomSoundsSign > 0) {
    if (volume >= _volume / 2) _fadingVolumeRandomSoundsSign = -1;
  } else if (volume <= _volumeRandomSounds) {
    volume = _volumeRandomSounds;
    _isFadingRandomSounds = false;
  }
  SetVolume(_randomSounds, volume * _coefRandomSounds);
}

void MusicPlayer::SetVolume(const Sources& sources, float volume) {
  for (const auto& source : sources) source->SetVolume(volume);
}

}  // namespace game::startup
