// Building mode places a new construction, move mode carries one that stands. Both are entered, driven and
// left by these signals.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/scene/Object.hpp"
#include "game/core/Observable.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/WindowSignals.hpp"

namespace game::construction {

struct InitReplace : engine::Signal<> {};  // move mode begins, or begins again
struct ChooseReplace : engine::Signal<> {};
struct ReplaceIt : engine::Signal<> {};
struct RotateBuilding : engine::Signal<> {};
struct RemoveBuilding : engine::Signal<> {};
struct UpgradeBuilding : engine::Signal<> {};
struct HighLight : engine::Signal<bool, engine::Object*> {};  // whether one can be taken, and which
struct ResetReplace : engine::Signal<> {};                    // both modes end
struct CraftBuilding : engine::Signal<> {};                   // building mode begins

class ReplaceSignals {
 public:
  ReplaceSignals(InitReplace& init, ChooseReplace& choose, ReplaceIt& replace, RotateBuilding& rotate,
                 RemoveBuilding& remove, UpgradeBuilding& upgrade, HighLight& highlight, ResetReplace& reset,
                 CraftBuilding& craft, core::StatisticsHappened& statistics);

  /// Either mode is on.
  static inline engine::Lasting<bool> IsReplace{false};

  InitReplace& Init;
  ChooseReplace& Choose;
  ReplaceIt& Replace;
  RotateBuilding& Rotate;
  RemoveBuilding& Remove;
  UpgradeBuilding& Upgrade;
  HighLight& Highlight;
  ResetReplace& Reset;
  CraftBuilding& Craft;

 private:
  void Begin() { IsReplace = true; }
  void End();

  core::StatisticsHappened& _statistics;
};

enum class ReplaceCondition { None, Init, Choose };

/// Owns the shared value "ReplaceCondition".
class ReplaceManager {
 public:
  explicit ReplaceManager(core::ObserverManager& observers) { observers.RegisterObservable(_condition); }

 private:
  core::ObservableRef<ReplaceCondition> _condition =
      std::make_shared<core::Observable<ReplaceCondition>>("ReplaceCondition", true);
};

class CancelSharkAttackWhenReplaceOrBuild {
 public:
  CancelSharkAttackWhenReplaceOrBuild(core::SharkAttacked& attacked, ReplaceSignals& signals)
      : _signals(signals) {
    attacked.Listen(this, &CancelSharkAttackWhenReplaceOrBuild::OnAttack);
  }

 private:
  void OnAttack(bool isAttacked) {
    if (isAttacked) _signals.Reset.Fire();
  }

  ReplaceSignals& _signals;
};

}  // namespace game::construction
