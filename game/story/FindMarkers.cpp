#include "game/story/FindMarkers.hpp"

#include "engine/scene/Describe.hpp"

namespace game::story {

COMPONENT(FindMarkerComponent)
COMPONENT(SoundFindMarkerComponent)

void SoundFindMarkerComponent::OnCreated() {
  _audio = Owner().Find<engine::AudioSource>();
  if (_audio) _audio->SetLoop(true);
}

void SoundFindMarkerComponent::Play(bool isPlay) {
  if (!_audio) OnCreated();
  if (!_audio) return;
  isPlay ? _audio->Play() : _audio->Stop();
}

}  // namespace game::story
