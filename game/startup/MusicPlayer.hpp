// The music of the game scene, faded from one piece to the next, and the sea and wind behind it, which swell
// now and then.
#pragma once

#include <algorithm>
#include <set>

#include "engine/audio/Audio.hpp"
#include "game/core/SharedValues.hpp"

namespace game::world {
enum class DayState;
}

namespace game::startup {

/// The name of each piece is also that of its clip.
enum class MusicType { None, Map, Main, Enemy, GameOver, Island, Night };
NAMES(MusicType, None, Map, Main, Enemy, GameOver, Island, Night)

class MusicPlayer : public engine::Component {
 public:
  void Inject(core::ObserverManager& observerManager);
  /// Does nothing when the piece plays already. Without fading the clip changes at once, at the same volume.
  /// At night `Night` is played instead of `Main`. A piece that still plays unheard goes on where it is,
  /// except for the music of a fight, which begins anew.
  void Play(MusicType music, bool withFading);
  /// Sets a factor for the volume of the sounds behind the music, and ends their swell.
  void SetRandomSoundQuieter(float coef);
  /// Mutes the sounds behind the music, except for the first one.
  void MuteRandomSounds(bool mute);
  /// Called in each frame by objects with music of their own. The nearer such an object is, from 0 to 1, the
  /// quieter is the music of the scene.
  void Duck(float nearness) { _ducking = std::max(_ducking, nearness); }
  /// Several fights may go on at once, each known by its leader. Their music ends with the last one.
  void BeginFight(const void* leader);
  void EndFight(const void* leader);
  bool IsDanger() const { return _currentPlay == MusicType::Enemy; }
  /// Returns the main piece for a missing one.
  static engine::ClipRef GetClip(MusicType type);

 private:
  using Sources = std::vector<engine::Ref<engine::AudioSource>>;

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnDayOrNight(const world::DayState& state);
  void Begin(MusicType piece, bool withFading);
  size_t ChannelFor(const engine::ClipRef& song) const;
  void FadeMusic();
  void BeginSwell();
  void Swell();
  static void SetVolume(const Sources& sources, float volume);

  float _fadingSpeed = 0.5f;  // of the music: volume a second
  float _volume = 0.6f;
  std::vector<float> _randomSoundsEnableTimes{60};  // seconds between two swells, in turn
  float _fadingSpeedRandomSounds = 0.05f;
  float _volumeRandomSounds = 0.15f;  // between swells
  Sources _musicChannels, _randomSounds;

  std::shared_ptr<core::IObserverLite<world::DayState>> _day;
  MusicType _currentPlay = MusicType::None;
  std::set<const void*> _fights;  // by their leaders
  size_t _currentChannel = 0;
  std::vector<float> _channelVolumes;
  float _ducking = 0;

  double _timeRandomSounds = 0;  // of the next swell, in real time
  size_t _indexTimeRandomSounds = 0;
  bool _isFadingRandomSounds = false;
  float _fadingVolumeRandomSounds = 0, _fadingVolumeRandomSoundsSign = 1;
  float _coefRandomSounds = 1;

  FIELDS(MusicPlayer, _fadingSpeed, _volume, _randomSoundsEnableTimes, _fadingSpeedRandomSounds,
         _volumeRandomSounds, _musicChannels, _randomSounds)
};

/// A component of objects with music of their own. Near the player this music silences the music of the
/// scene, but in a fight the object falls silent.
class MusicSource : public engine::Component {
 public:
  void Inject(MusicPlayer* music) { _music = music; }

 private:
  void OnFrame() override;

  engine::Ref<MusicPlayer> _music;
  FIELDS(MusicSource)
};

}  // namespace game::startup
