#include "game/startup/ColliderBarrier.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"

namespace game::startup {
namespace {

bool IsDove(const engine::Object& below) {
  const auto is = [&](const char* name) { return engine::Contains(below.Name(), name); };
  const std::string& layer = engine::LayerName(below.Layer());
  return (layer == "Foundation" && (is("ThatchFoundation") || is("WoodenFoundation"))) ||
         (layer == "Station" && (is("FishNet") || is("NetForCatching")));
}

}  // namespace

void ColliderBarrier::Inject(core::TutorialDone* onTutorialDone, core::StatisticsManager& statistics,
                             core::AlertsShow& eventMessage, player::MovementController& movement) {
  if (_onTutorialDone) _onTutorialDone->Leave(this, &ColliderBarrier::DestroyBarrier);
  _onTutorialDone = onTutorialDone;
  if (onTutorialDone) onTutorialDone->Listen(this, &ColliderBarrier::DestroyBarrier);
  _statistics = &statistics;
  _eventMessage = &eventMessage;
  _movement = &movement;
}

void ColliderBarrier::OnStarted() {
  _startTime = engine::clock::Game();
  if (IsNeeded())
    Check();
  else
    DestroyBarrier();
}

bool ColliderBarrier::IsNeeded() {
  return _statistics && !core::Lessons::TutorialDone && _statistics->Get("player.gameLaunch") <= 2 &&
         engine::physics::Raycast({Owner().Position(), {0, -1, 0}});
}

void ColliderBarrier::OnFrame() {
  if (engine::clock::Game() - _startTime < _updateTime) return;
  _startTime = engine::clock::Game();
  Check();
}

void ColliderBarrier::Check() {
  if (!_collider) return;
  const auto below = engine::physics::Raycast({Owner().Position(), {0, -1, 0}});
  if (_statistics->GetLocalEntry("craft.item.Radar").Total > 0 || (below && IsDove(below->HitObject())))
    return DestroyBarrier();
  if (!below) return;
  const bool isOnDove = !_movement->IsSwimOrJumpFromSwim();
  _collider->SetEnabled(isOnDove);
  _trigger->SetEnabled(isOnDove);
}

void ColliderBarrier::OnTriggerEnter(engine::Collider& other) {
  if (other.Owner().Tag() == "Player") _eventMessage->Fire("ColliderBarrier");
}

COMPONENT(ColliderBarrier)
COMPONENT(ColliderBarrierOld)

}  // namespace game::startup
