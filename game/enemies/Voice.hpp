// The sounds of a creature, named after it: "spider-hurt". An idle sound comes now and then by itself.
#pragma once

#include <glm/vec2.hpp>

#include "engine/audio/Audio.hpp"
#include "engine/scene/Object.hpp"

namespace game::enemies {

class Voice : public engine::Component {
 public:
  void Cry(const std::string& what);
  /// Keeps the creature from idle sounds during a pause.
  void SetPause(bool pause) { _isPause = pause; }

 private:
  void OnCreated() override { _source = Owner().FindOrAdd<engine::AudioSource>(); }
  void OnEnabled() override { ScheduleIdle(); }
  void OnFrame() override;
  void ScheduleIdle();

  std::string _name;
  glm::vec2 _pause{6, 20};  // the least and the most seconds from any sound to an idle sound
  FIELDS(Voice, _name, _pause)

  engine::Ref<engine::AudioSource> _source;
  double _next = 0;  // game time of the next idle sound
  bool _isPause = false;
};

}  // namespace game::enemies
