// What one sees of a hit: what flies off, how much it was, and a flash over whom it met.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/graphics/Effects.hpp"
#include "engine/graphics/Model.hpp"
#include "game/startup/Fx.hpp"

namespace game::player {

/// A number that leaps up and fades.
class DamageNumber : public engine::Component {
 public:
  void Begin(const glm::vec3& place, float height);
  void Add(float damage);

 private:
  engine::Ref<engine::WorldText> _text;
  FIELDS(DamageNumber, _text)

  float _damage = 0;
};

class HitShow {
 public:
  void Show(engine::Object& body, const glm::vec3& point, float damage);

 private:
  void Flash(engine::Object& body);

  startup::FxSpawner& _fx = engine::Bound();
  engine::Ref<DamageNumber> _number;  // the last one
  int _body = 0;                      // whom it was about
  double _time = 0;
};

}  // namespace game::player
