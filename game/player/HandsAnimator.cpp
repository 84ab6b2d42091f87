#include "game/player/HandsAnimator.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace game::player {

COMPONENT(HandsAnimator)

bool HandsAnimator::PlayIdle(items::TypeTools tool, std::function<void()> onSwitch, const std::string& uid) {
  if (!_animator || !Owner().IsActive()) return false;
  EndHook();
  _animator->SetSpeed(_speed = 1);
  _animator->SetInt("Tool", static_cast<int>(tool));
  const bool isSame = tool == _last && (uid == _lastUid || tool == items::TypeTools::Idle);
  _last = tool;
  _lastUid = uid;
  if (isSame) return _onSwitch != nullptr;  // true while the change to this tool is under way
  _onSwitch = std::move(onSwitch);
  _animator->SetTrigger("Swithing");
  return true;
}

void HandsAnimator::Switch() {
  if (const auto onSwitch = std::exchange(_onSwitch, nullptr)) onSwitch();
}

void HandsAnimator::PlayUse(items::TypeArmsAnimation use, float speed) {
  if (!_animator) return;
  _animator->SetSpeed(_speed = speed);
  if (use == items::TypeArmsAnimation::HookDrop)
    _animator->SetBool("Hook", true);
  else
    _animator->SetTrigger(std::string(engine::NameOf(use)));
}

void HandsAnimator::PlayHitStop() {
  constexpr double kBlink = 0.06;
  if (!_animator) return;
  _animator->SetSpeed(0);
  engine::Later(*this, kBlink, [this] { _animator->SetSpeed(_speed); });
}

bool HandsAnimator::GetHookState() const {
  const std::string clip = _animator ? _animator->ClipName(1) : "";
  return !clip.empty() && clip != "Hook_st";
}

void HandsAnimator::EndHook() {
  if (_animator) _animator->SetBool("Hook", false);
}

}  // namespace game::player
