// Doors that the story opens for good. They swing from wherever they stand.
#pragma once

#include "engine/scene/Object.hpp"

namespace game::story {

class OpenLighthouseDoor : public engine::Component {
 public:
  void Show();

 private:
  engine::Ref<engine::Object> _forRotate;
  float _angle = 0;  // degrees, from a quarter turn on
  FIELDS(OpenLighthouseDoor, _forRotate, _angle)
};

class OpenRadioTowerGate : public engine::Component {
 public:
  void Show();

 private:
  engine::Ref<engine::Object> _forRotate1, _forRotate2;
  float _angle = 0;  // degrees, from a quarter turn on: one way for the first leaf, the other for the second
  FIELDS(OpenRadioTowerGate, _forRotate1, _forRotate2, _angle)
};

}  // namespace game::story
