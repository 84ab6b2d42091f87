#pragma once

#include "engine/physics/Physics.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/MovementController.hpp"

namespace game::startup {

/// Keeps a newcomer from falling off an edge of the dove, until the dove grows at this edge or the player
/// knows the game.
class ColliderBarrier : public engine::Component {
 public:
  void Inject(core::TutorialDone* onTutorialDone, core::StatisticsManager& statistics,
              core::AlertsShow& eventMessage, player::MovementController& movement);
  void DestroyBarrier() { Owner().Destroy(); }

 private:
  void OnStarted() override;
  void OnFrame() override;
  void OnTriggerEnter(engine::Collider& other) override;
  bool IsNeeded();
  void Check();

  core::TutorialDone* _onTutorialDone = nullptr;
  core::StatisticsManager* _statistics = nullptr;
  core::AlertsShow* _eventMessage = nullptr;
  player::MovementController* _movement = nullptr;
  engine::Ref<engine::Collider> _collider, _trigger;  // the wall, and the place before it
  double _startTime = 0;
  float _updateTime = 0.2f;  // seconds between two checks
  FIELDS(ColliderBarrier, _collider, _trigger, _updateTime)
};

/// Removes its object at once. No template uses this at present.
class ColliderBarrierOld : public engine::Component {
  void OnStarted() override { Owner().Destroy(); }
};

}  // namespace game::startup
