// Takes by hand what the player looks at or taps. The player walks there when a tapped thing is too far.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Caster.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/player/Activity.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/Movement.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/player/PickablesManager.hpp"
#include "game/player/ReachSettings.hpp"

namespace game::player {

class Pickup : public IActivityNonThing {
 public:
  struct Settings : ReachSettings {};
  static constexpr float kReach = 2.5f;  // metres from the body that a hand reaches

  Pickup();

  std::string Icon() const override { return "function_icon_06"; }
  int Priority() const override { return 1000; }
  bool Check() override;
  void Act(const items::Item*) override;
  void Act(PickableComponent& pickable) { Take(pickable); }

 private:
  void OnBuild() { _isBuildNow = true; }
  void OnBuildEnd() { _isBuildNow = false; }
  void OnSwimming(bool isSwimming) { _isSwim = isSwimming; }
  void ActPickup(PickableComponent& pickable);
  void Take(engine::Ref<PickableComponent> pickable);
  void FirePickUp(engine::Ref<PickableComponent> taken);
  bool CanTake(const PickableComponent& pickable) const;

  const Settings& _settings = engine::Bound();
  core::Caster _caster;
  PickablesManager& _pickables = engine::Bound();
  Movement& _movement = engine::Bound();
  ArmsDrawer& _armsDrawer = engine::Bound();
  core::AddSpecialItem& _addSpecialItem = engine::Bound();
  core::GetPickable& _getPickable = engine::Bound();
  core::AutoMove& _autoMove = engine::Bound();

  engine::Ref<PickableComponent> _current;  // in view
  int _pauseForActual = 0;
  double _nextRay = 0;  // real time
  bool _previousActual = false;
  bool _isBuildNow = false, _isSwim = false;
};

}  // namespace game::player
