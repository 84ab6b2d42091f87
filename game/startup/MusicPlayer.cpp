#include "game/startup/MusicPlayer.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/bundles/Resources.hpp"
#include "game/world/Sun.hpp"

namespace game::startup {

COMPONENT(MusicPlayer)
COMPONENT(MusicSource)

void MusicPlayer::Inject(core::ObserverManager& observerManager) {
  _day = world::kDay.Read(observerManager);
  _day->Update.Leave(this, &MusicPlayer::OnDayOrNight);
  _day->Update.Listen(this, &MusicPlayer::OnDayOrNight);
}

void MusicPlayer::OnCreated() {
  _channelVolumes.resize(_musicChannels.size());
  if (!_musicChannels.empty()) _channelVolumes.front() = _volume;
  _fadingVolumeRandomSounds = _volumeRandomSounds;
  SetVolume(_randomSounds, _volumeRandomSounds * _coefRandomSounds);
  _timeRandomSounds = engine::clock::Real() + _randomSoundsEnableTimes.front();
  // Loads these pieces while the scene opens, so that no danger has to wait for its music.
  for (const MusicType piece : {MusicType::Main, MusicType::Enemy, MusicType::Night}) GetClip(piece);
}

void MusicPlayer::OnStarted() {
  if (_currentPlay == MusicType::None) Play(MusicType::Main, true);
}

void MusicPlayer::Play(MusicType music, bool withFading) {
  if (music == _currentPlay || _musicChannels.empty() || !_musicChannels.front()) return;
  _currentPlay = music;
  const bool isNight = _day && _day->Value() == world::DayState::Night;
  Begin(isNight && music == MusicType::Main ? MusicType::Night : music, withFading);
  MuteRandomSounds(music != MusicType::Main);
}

void MusicPlayer::BeginFight(const void* leader) {
  _fights.insert(leader);
  Play(MusicType::Enemy, true);
}

void MusicPlayer::EndFight(const void* leader) {
  if (_fights.erase(leader) && _fights.empty() && IsDanger()) Play(MusicType::Main, true);
}

void MusicPlayer::OnDayOrNight(const world::DayState& state) {
  if (_currentPlay != MusicType::Main) return;
  const MusicType piece = state == world::DayState::Night ? MusicType::Night : MusicType::Main;
  if (_musicChannels[_currentChannel]->LastClip() != GetClip(piece)) Begin(piece, true);
}

void MusicPlayer::Begin(MusicType piece, bool withFading) {
  const engine::ClipRef song = GetClip(piece);
  if (withFading) _currentChannel = ChannelFor(song);
  engine::AudioSource& channel = *_musicChannels[_currentChannel];
  const bool goesOn = channel.IsPlaying() && channel.LastClip() == song && piece != MusicType::Enemy;
  if (goesOn) return;
  if (withFading) channel.SetVolume(_channelVolumes[_currentChannel] = 0);
  channel.Play(song);
}

/// The channel in which the song still plays, even if unheard, or else the next channel.
size_t MusicPlayer::ChannelFor(const engine::ClipRef& song) const {
  for (size_t channel = 0; channel < _musicChannels.size(); ++channel)
    if (_musicChannels[channel]->IsPlaying() && _musicChannels[channel]->LastClip() == song) return channel;
  return (_currentChannel + 1) % _musicChannels.size();
}

engine::ClipRef MusicPlayer::GetClip(MusicType type) {
  const std::string name(engine::NameOf(type));
  if (engine::ClipRef clip = bundles::ResourceManager::GetClip(bundles::ResourceFolders::Music, name))
    return clip;
  engine::LogError(engine::Format("Type = {0} not found!", name));
  return bundles::ResourceManager::GetClip(bundles::ResourceFolders::Music, "Main");
}

void MusicPlayer::SetRandomSoundQuieter(float coef) {
  _coefRandomSounds = coef;
  _fadingVolumeRandomSoundsSign = -1;
  _isFadingRandomSounds = true;
}

void MusicPlayer::MuteRandomSounds(bool mute) {
  for (size_t index = 1; index < _randomSounds.size(); ++index) _randomSounds[index]->SetMuted(mute);
}

void MusicPlayer::OnFrame() {
  FadeMusic();
  if (engine::clock::Real() >= _timeRandomSounds) BeginSwell();
  if (_isFadingRandomSounds) Swell();
}

/// The old piece fades out while the new one fades in, and a `MusicSource` near the player silences both.
void MusicPlayer::FadeMusic() {
  const float step = _fadingSpeed * engine::clock::Delta();
  const float share = 1 - std::min(1.f, 2 * std::exchange(_ducking, 0.f));
  for (size_t channel = 0; channel < _musicChannels.size(); ++channel) {
    float& volume = _channelVolumes[channel];
    volume += std::clamp((channel == _currentChannel ? _volume : 0) - volume, -step, step);
    _musicChannels[channel]->SetVolume(share * volume);
  }
}

void MusicPlayer::BeginSwell() {
  _indexTimeRandomSounds = (_indexTimeRandomSounds + 1) % _randomSoundsEnableTimes.size();
  _timeRandomSounds = engine::clock::Real() + _randomSoundsEnableTimes[_indexTimeRandomSounds];
  _fadingVolumeRandomSoundsSign = 1;
  _isFadingRandomSounds = true;
}

void MusicPlayer::Swell() {
  float& volume = _fadingVolumeRandomSounds;
  volume += _fadingSpeedRandomSounds * _fadingVolumeRandomSoundsSign * engine::clock::Delta();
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

void MusicSource::OnFrame() {
  auto* const source = Owner().Find<engine::AudioSource>();
  if (!_music || !source) return;
  const float change = engine::clock::RealDelta() * (_music->IsDanger() ? -1.f : 1.f);
  source->SetVolume(std::clamp(source->GetVolume() + change, 0.f, 1.f));
  _music->Duck(source->Nearness() * source->GetVolume());
}

}  // namespace game::startup
