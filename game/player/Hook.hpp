// Throws the hook and pulls in what it catches, with one press. Away from home or in danger, the press
// strikes with the hook instead.
#pragma once

#include "game/construction/ReplaceSignals.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/player/HookDrawer.hpp"
#include "game/player/PickablesManager.hpp"
#include "game/player/Weapon.hpp"

namespace game::player {

class Hook : public Weapon {
 public:
  Hook();

  items::ThingUse Type() const override { return items::ThingUse::Hook; }
  void Act(const items::Item* item) override;
  bool IsUse() override;
  void Disable() override;

 private:
  void OnSwimming(bool isSwimming) {
    if (isSwimming) HookDefault();
  }
  void OnCollide(float distance);
  /// Ends the throw, however far it is, and gives the player what hangs on the hook.
  void HookDefault();

  void Press();
  engine::Routine DoAction();
  void Take();
  void DisableHook();

  HookDrawer& _hook = engine::Bound();
  PickablesManager& _pickables = engine::Bound();
  core::RoutineHost& _routineHost = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  std::shared_ptr<core::IObserverLite<construction::ReplaceCondition>> _conditionObserver;
  core::ObservableRef<bool> _activityObserver;  // true from the press until the hook is back

  engine::RunningRoutine _routine;
  bool _hasLanded = false;
};

}  // namespace game::player
