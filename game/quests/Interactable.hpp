// What the pointers of tutorials find by name: buttons, cells and slots.
#pragma once

#include <string>

#include "engine/scene/Object.hpp"

namespace game::quests {

/// Where the hand comes from.
enum class InteractableHandForcedDirection { None, Left, Right, Up, Down, FromParentCenter };
NAMES(InteractableHandForcedDirection, None, Left, Right, Up, Down, FromParentCenter)

class InteractableComponent : public engine::Component {
 public:
  const std::string& ComponentUid() const { return _uid; }
  void SetComponentUid(const std::string& uid);
  void SetDirection(InteractableHandForcedDirection direction) { _forcedDirection = direction; }
  bool WithShadow() const { return _withParentShadow; }
  void SetWithShadow(bool on) { _withParentShadow = on; }
  InteractableHandForcedDirection Direction() const { return _forcedDirection; }

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  std::string _uid;
  InteractableHandForcedDirection _forcedDirection = InteractableHandForcedDirection::None;
  bool _withParentShadow = false;  // everything around it goes dark
  FIELDS(InteractableComponent, _uid, _forcedDirection, _withParentShadow)
};

/// A cell whose item has to be dragged somewhere.
class InteractableComponentInventory : public engine::Component {
 public:
  const std::string& ComponentUid() const { return _uid; }
  void Set(const std::string& uid, engine::Object* target) {
    _uid = uid;
    _target = target;
  }

 private:
  std::string _uid;
  engine::Ref<engine::Object> _target;
};

/// A stop on the way of the flying finger that shows how to drag.
class FlyingFingerComponent : public engine::Component {
 public:
  void Set(const std::string& uid, int order, float time = 0) {
    _uid = uid;
    _order = order;
    _time = time;
  }
  const std::string& Uid() const { return _uid; }
  int Order() const { return _order; }
  float Seconds() const { return _time > 0 ? _time : 1; }

 private:
  std::string _uid;  // of the hint
  int _order = 0;
  float _time = 0;  // seconds on the way there
};

}  // namespace game::quests
