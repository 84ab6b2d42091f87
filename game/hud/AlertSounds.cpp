// Notices that can be heard: each row of their table names its sound.
#include "engine/audio/Audio.hpp"
#include "engine/scene/Describe.hpp"
#include "game/hud/Alerts.hpp"

namespace game::hud {

/// Plays through the AudioSource on the same object.
class AlertSounds : public engine::Component {
 public:
  void Inject(core::AlertsShow& show, const AlertData& data) {
    _data = &data;
    show.Leave(this, &AlertSounds::OnShow);
    show.Listen(this, &AlertSounds::OnShow);
  }

 private:
  void OnCreated() override { _source = Owner().FindOrAdd<engine::AudioSource>(); }

  void OnShow(const std::string& uid) {
    const AlertValue* const alert = _data->Get(uid);
    const bool isHeard = alert && _source->IsPlaying() && _source->LastClip() == alert->Sound;
    if (alert && !isHeard) _source->Play(alert->Sound);
  }

  const AlertData* _data = nullptr;
  engine::Ref<engine::AudioSource> _source;
  FIELDS(AlertSounds)
};

COMPONENT(AlertSounds)

}  // namespace game::hud
