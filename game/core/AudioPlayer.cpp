#include "game/core/AudioPlayer.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace game::core {

COMPONENT(AudioPlayer)

void AudioPlayer::PlayInScene(SoundType sound) {
  if (auto* const player = engine::World::Find<AudioPlayer>()) player->Play(sound);
}

void AudioPlayer::Play(SoundType sound) {
  const auto value = std::ranges::find(_values, sound, &AudioValue::Uid);
  if (value != _values.end()) return Play(value->Clip);
  engine::LogError(engine::Format("Не найден звук {0}. Добавьте его в AudioPlayer на игровой сцене",
                                  std::string(engine::NameOf(sound))));
}

void AudioPlayer::Play(const engine::ClipRef& clip) { _source->PlayOnce(clip); }

}  // namespace game::core
