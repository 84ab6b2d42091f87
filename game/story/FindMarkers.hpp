// What the story looks for on islands and in bunkers: each mark tells whose it is and which object it means.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/scene/Object.hpp"

namespace game::story {

class FindMarkerComponent : public engine::Component {
 public:
  std::string ForExecutor;                  // the part of the story that it belongs to
  engine::Ref<engine::Object> MarkerPivot;  // to show, hide or mark; none when only the place counts
  FIELDS(FindMarkerComponent, ForExecutor, MarkerPivot)
};

/// Can be heard from afar: knocking behind a door, the hum of a radar.
class SoundFindMarkerComponent : public FindMarkerComponent {
 public:
  void Play(bool isPlay);

 private:
  void OnCreated() override;

  engine::Ref<engine::AudioSource> _audio;
};

}  // namespace game::story
