// Plays for each notice the sound that its row of the table names.
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/hud/Alerts.hpp"

namespace game::hud {

/// Plays through the AudioSource on the same object.
class AlertSounds : public engine::Component {
 public:
  void Inject(core::AlertsShow& show, PlayAlertSound& playSound, const AlertData& data) {
    _data = &data;
    show.Leave(this, &AlertSounds::OnShow);
    show.Listen(this, &AlertSounds::OnShow);
    playSound.Leave(this, &AlertSounds::Play);
    playSound.Listen(this, &AlertSounds::Play);
  }

 private:
  void OnCreated() override { _source = Owner().FindOrAdd<engine::AudioSource>(); }

  void OnShow(const std::string& uid) {
    if (const AlertValue* const alert = _data->Get(uid)) Play(alert->Sound);
  }

  void Play(engine::ClipRef sound) {
    const bool isHeard = _source->IsPlaying() && _source->LastClip() == sound;
    if (!isHeard && !IsTapped(sound)) _source->Play(std::move(sound));
  }

  /// Whether a button already plays this sound. A blocked button does so before its notice comes.
  static bool IsTapped(const engine::ClipRef& sound) {
    const auto* const taps = engine::World::Find<core::AudioPlayer>();
    return taps && taps->IsPlay() && taps->ClipName() == engine::NameOf(sound);
  }

  const AlertData* _data = nullptr;
  engine::Ref<engine::AudioSource> _source;
  FIELDS(AlertSounds)
};

COMPONENT(AlertSounds)

}  // namespace game::hud
