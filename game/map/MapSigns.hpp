// Signs that stand on the map for a moment. The present scenes show none.
#pragma once

#include "engine/interface/Rect.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Object.hpp"

namespace game::map {

/// Says that there is no island at this place.
class NoIslandText : public engine::Component {
 public:
  void Show(const glm::vec3& position);

 private:
  void EndAnimation() { Owner().SetActive(false); }  // called by the animation

  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::Canvas> _text;
  FIELDS(NoIslandText, _animator, _text)
  OPERATIONS(NoIslandText, EndAnimation)
};

/// A light that blinks once for each call of `Mig`. Animations can call it, too.
class MigAnimator : public engine::Component {
 public:
  void Mig(int);
  void SetPosition(const glm::vec3& position) { Owner().SetPosition(position); }

 private:
  void OnCreated() override { _animator = Owner().Find<engine::Animator>(); }

  engine::Ref<engine::Animator> _animator;
  OPERATIONS(MigAnimator, Mig)
};

}  // namespace game::map
