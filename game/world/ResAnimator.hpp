// How plants and stones take a blow, and what is left of them in the end. A tree:
//   "ResAnimator": {"_angle": 84, "_forRotate": "Top", "_sound": "gathering-tree-falls"},
//   "ResChangerView": {"_disableElements": ["Top"], "_disableCollider": "."}
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/graphics/Effects.hpp"
#include "engine/physics/Collider.hpp"
#include "engine/scene/Object.hpp"
#include "engine/scene/Tween.hpp"

namespace game::world {

/// Shakes a plant or stone that is hit, and tips it over when nothing is left to take.
class ResAnimator : public engine::Component {
 public:
  void Shake();
  /// Fells the thing: it sounds, tips over and sinks into the ground. Without any angle it stays upright.
  void Show();
  /// Shows the thing unharmed again, after `Show`.
  void Enable();
  bool IsVisible() const { return Part().IsActive(); }
  void EnableTrigger(bool enable);  // switches the box colliders, without which nothing can hit it

 private:
  void OnCreated() override;
  engine::Object& Part() const { return _forRotate ? *_forRotate : Owner(); }
  void Fall();
  engine::RunningTween Tip(engine::Object& part) const;

  glm::vec2 _size{0.85f, 1.15f};           // the smallest and the largest random scale
  float _angle = 0;                        // degrees by which the thing tips over
  glm::vec3 _endAngle{0};                  // the angles that the thing turns to if `_angle` is 0
  engine::Ref<engine::Object> _forRotate;  // the part that falls; none: the whole thing
  // What shows until the thing falls, and what shows from then on.
  std::vector<engine::Ref<engine::Object>> _forDisableWhenRotate, _forEnableWhenRotate;
  engine::ClipRef _sound;
  FIELDS(ResAnimator, _size, _angle, _endAngle, _forRotate, _forDisableWhenRotate, _forEnableWhenRotate,
         _sound)

  glm::quat _upright{1, 0, 0, 0};
  glm::vec3 _place{0};  // of the part before it fell
  bool _isFalling = false;
};

/// Changes how a thing looks when there is nothing left to take.
class ResChangerView : public engine::Component {
 public:
  void Act();

 private:
  std::vector<engine::Ref<engine::Object>> _disableElements;
  engine::Ref<engine::Collider> _disableCollider;
  FIELDS(ResChangerView, _disableElements, _disableCollider)
};

/// Chips, leaves or splinters that fly where a tool struck.
class Spark : public engine::Component {
 public:
  /// `onEnd` runs once the spark is over.
  void Show(const glm::vec3& position, std::function<void()> onEnd = nullptr);

 private:
  FIELDS(Spark)
};

}  // namespace game::world
