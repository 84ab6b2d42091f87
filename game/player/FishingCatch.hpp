// Shows how a pull ends: the catch flies out of the water and turns before the player's eyes, or a fish leaps
// once more and is gone.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/graphics/Effects.hpp"
#include "engine/scene/Object.hpp"

namespace game::player {

class FishingCatch : public engine::Component {
 public:
  void Inject(engine::Container& container) { _container = &container; }

  void Show(const std::string& item, const glm::vec3& from);
  void Lose(const glm::vec3& from);

 private:
  bool Take(const std::string& item, const glm::vec3& from, const char* sound);
  void Fly(float part);
  void Leap(float part);
  void Present(float part);
  void Dive();
  void Turn(float angle);
  static glm::vec3 BeforeTheEyes();

  engine::Ref<engine::Particles> _splash, _drops;
  engine::Ref<engine::AudioSource> _voice;
  FIELDS(FishingCatch, _splash, _drops, _voice)

  engine::Container* _container = nullptr;
  engine::Ref<engine::Object> _thing;
  glm::vec3 _from{0}, _to{0};
};

}  // namespace game::player
