// Icons that move once, and objects that hide when their animation is over.
#pragma once

#include "engine/scene/Tween.hpp"

namespace game::ui {

/// Plays one pulse at a time, and ignores others meanwhile.
class PulsingIcon : public engine::Component {
 public:
  void Pulse(float value) { Play(value, 1.2f); }    // grows and returns in `value` seconds, at least 0.25
  void UnPulse(float value) { Play(value, 0.9f); }  // shrinks
  void Kill() { _tween.Stop(); }                    // a stopped pulse blocks others until `Reset`
  void Reset() { _playing = false; }

 private:
  void Play(float seconds, float scale);

  engine::Ref<engine::Object> _sprite;
  float _duration = 0;
  bool _playing = false;
  engine::RunningTween _tween;
  FIELDS(PulsingIcon, _sprite)
};

/// Hides its object when a clip calls `OnAnimationDone` at its end.
class AnimationDoneDisable : public engine::Component {
 private:
  void OnAnimationDone() { Owner().SetActive(false); }
  OPERATIONS(AnimationDoneDisable, OnAnimationDone)
};

}  // namespace game::ui
