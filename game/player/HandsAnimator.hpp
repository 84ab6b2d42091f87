// Plays the movements of the hands. This component belongs to the object of their animator.
#pragma once

#include <functional>

#include "engine/scene/Animator.hpp"
#include "engine/scene/Object.hpp"
#include "game/items/ArmsData.hpp"

namespace game::player {

class HandsAnimator : public engine::Component {
 public:
  /// Lowers the hands, calls `onSwitch` while they are out of view, and raises them with the tool. False,
  /// without that call, when they hold the tool already or are hidden.
  bool PlayIdle(items::TypeTools tool, std::function<void()> onSwitch, const std::string& uid);
  /// Ends a change of tools that is under way: calls its `onSwitch` now, even with the hands in view.
  void Switch();
  void PlayUse(items::TypeArmsAnimation use, float speed);
  /// Stops the movement for a blink, as when a blade meets something.
  void PlayHitStop();
  bool GetHookState() const;  // the hook is thrown, out or on its way back
  void EndHook();

 private:
  void OnCreated() override { _animator = Owner().Find<engine::Animator>(); }

  engine::Animator* _animator = nullptr;
  items::TypeTools _last = items::TypeTools::Idle;
  std::string _lastUid;
  float _speed = 1;
  std::function<void()> _onSwitch;

  OPERATIONS(HandsAnimator, Switch)
};

}  // namespace game::player
