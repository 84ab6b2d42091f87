// Building mode places a new construction, move mode carries one that stands. Both are entered, driven and
// left by these signals.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/container/Bound.hpp"
#include "engine/scene/Object.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/WindowSignals.hpp"

namespace game::construction {

struct InitReplace : engine::Signal<> {};  // move mode begins, or begins again
struct ChooseReplace : engine::Signal<> {};
struct ReplaceIt : engine::Signal<> {};
struct RotateBuilding : engine::Signal<> {};
struct RemoveBuilding : engine::Signal<> {};
struct UpgradeBuilding : engine::Signal<> {};
struct HighLight : engine::Signal<bool, engine::Object*> {};  // true when movable, and the construction
struct ResetReplace : engine::Signal<> {};                    // whatever the hands do ends, both modes too
struct CraftBuilding : engine::Signal<> {};                   // building mode begins

class ReplaceSignals {
 public:
  ReplaceSignals();

  /// Whether either mode is on.
  static inline engine::OfScene<bool> IsReplace{false};
  // About the construction that is chosen to be built. `CraftBuilding` fires before these values are set.
  static inline engine::OfScene<bool> IsEnoughResForBuild{false};  // the player can pay for it
  static inline engine::OfScene<bool> IsConditionsMet{false};      // level and buildings allow it
  static inline engine::OfScene<bool> IsSkinOwned{true};           // the player owns its colour

  InitReplace& Init = engine::Bound();
  ChooseReplace& Choose = engine::Bound();
  ReplaceIt& Replace = engine::Bound();
  RotateBuilding& Rotate = engine::Bound();
  RemoveBuilding& Remove = engine::Bound();
  UpgradeBuilding& Upgrade = engine::Bound();
  HighLight& Highlight = engine::Bound();
  ResetReplace& Reset = engine::Bound();
  CraftBuilding& Craft = engine::Bound();

 private:
  void Begin() { IsReplace = true; }
  void End();

  core::StatisticsHappened& _statistics = engine::Bound();
};

enum class ReplaceCondition { None, Init, Choose };

inline constexpr core::SharedValue<ReplaceCondition> kReplaceCondition{"ReplaceCondition"};

class ReplaceManager {
  core::ObservableRef<ReplaceCondition> _condition = kReplaceCondition.Own();
};

class CancelSharkAttackWhenReplaceOrBuild {
 public:
  CancelSharkAttackWhenReplaceOrBuild() {
    engine::Bound<core::SharkAttacked>().Listen(this, &CancelSharkAttackWhenReplaceOrBuild::OnAttack);
  }

 private:
  void OnAttack(bool isAttacked) {
    if (isAttacked) _signals.Reset.Fire();
  }

  ReplaceSignals& _signals = engine::Bound();
};

}  // namespace game::construction
