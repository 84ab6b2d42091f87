#include "game/player/AudioActivity.hpp"

#include "engine/base/Random.hpp"

namespace game::player {

void AudioActivity::UpdateAudioData(const std::string& thingName) {
  if (thingName == _thingName) return;
  _thingName = thingName;
  const items::Tools* const tool = _armsData.Get(thingName);
  if (!tool) return CleanAudio();
  const auto set = [&](items::ToolsAudioState state) -> const items::ToolsAudio* {
    for (const items::ToolsAudio& each : tool->Clips)
      if (each.AudioState == state) return &each;
    return nullptr;
  };
  _in.set = set(items::ToolsAudioState::InAction);
  _action.set = set(items::ToolsAudioState::Action);
  _out.set = set(items::ToolsAudioState::DoneOutAction);
  _attack.set = set(items::ToolsAudioState::Attack);
}

void AudioActivity::CleanAudio() { _in.set = _action.set = _out.set = nullptr; }

void AudioActivity::PlayOver(Sounds& sounds) {
  if (sounds.last && _audioPlayer.ClipName() == engine::NameOf(sounds.last) && _audioPlayer.IsPlay()) return;
  Play(sounds);
}

void AudioActivity::Play(Sounds& sounds) {
  if (!sounds.set || sounds.set->Clips.empty()) return;
  sounds.last = engine::Chance().Any(sounds.set->Clips);
  _audioPlayer.Play(sounds.last);
}

}  // namespace game::player
