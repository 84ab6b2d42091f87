// Components that move things or change their looks.
#pragma once

#include "engine/base/Color.hpp"
#include "engine/scene/Component.hpp"
#include "engine/scene/Object.hpp"
#include "game/core/SharedValues.hpp"
#include "game/world/InteractionSignals.hpp"

namespace game::startup {

/// Moves its object in an upright circle around its first position. No template uses this at present.
class AnimationMoveCircle : public engine::Component {
  void OnStarted() override { _position = Owner().Position(); }
  void OnFrame() override;

  float _speed = 1, _radius = 1;  // radians a second, metres
  glm::vec3 _position{0};
  FIELDS(AnimationMoveCircle, _speed, _radius)
};

class AxisRotator : public engine::Component {
  void OnStarted() override;
  void OnFrame() override;
  void Turn(float seconds);

  glm::vec3 Axis{0};  // degrees a second about each axis
  float smooth = 1;
  bool isLasting = false;  // starts as if it had turned since the game began
  FIELDS(AxisRotator, Axis, smooth, isLasting)
};

/// Swims to and fro past the dove.
class Dolphin : public engine::Component {
  void OnStarted() override { Swim(true); }
  void Swim(bool away);

  float TIME = 600, DISTANCE = 100, DEEP = -2;  // seconds one way, metres
  FIELDS(Dolphin, TIME, DISTANCE, DEEP)
};

/// Shows its children at certain hours only, such as gulls by day.
class AtHours : public engine::Component {
 public:
  void Inject(core::ObserverManager& observerManager) { _hour = core::kHour.Read(observerManager); }
  /// Whether `hour` lies in the span `hours`, without its end. The span goes past midnight when it begins
  /// with the later hour.
  static bool IsWithin(int hour, const glm::ivec2& hours);

 private:
  void OnFrame() override;

  glm::ivec2 _hours{0, 24};
  std::shared_ptr<core::IObserverLite<int>> _hour;
  FIELDS(AtHours, _hours)
};

class OpenDoor : public engine::Component {
 public:
  void Open();
  FIELDS(OpenDoor)
  OPERATIONS(OpenDoor, Open)
};

/// Blows apart all physics bodies among its children.
class Explosion : public engine::Component {
 public:
  void Inject(world::InteractionEnable& interactionEnable) { _interactionEnable = &interactionEnable; }
  void Boom();

 private:
  world::InteractionEnable* _interactionEnable = nullptr;
  FIELDS(Explosion)
  OPERATIONS(Explosion, Boom)
};

/// Shows the floats of a floor only on the lowest storey, which lies on the water.
class FoundationChanger : public engine::Component {
  void OnCreated() override { OnMoved(); }
  void OnMoved() override { _bottom->SetActive(Owner().Position().y < 1); }

  engine::Ref<engine::Object> _bottom;
  FIELDS(FoundationChanger, _bottom)
};

/// Tints its models, in a random colour at first.
class ClothColor : public engine::Component {
 public:
  void SetColor(int index);

 private:
  void OnCreated() override;

  std::vector<engine::Color> _colors{
      engine::Color::FromBytes(185, 150, 70), engine::Color::FromBytes(88, 150, 72),
      engine::Color::FromBytes(230, 139, 62), engine::Color::FromBytes(185, 34, 31),
      engine::Color::FromBytes(189, 185, 70)};
  FIELDS(ClothColor, _colors)
};

}  // namespace game::startup
