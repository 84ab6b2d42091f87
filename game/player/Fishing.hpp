// Fishing with the rod: the first press casts the line, the next one pulls. The catch is random.
#pragma once

#include "game/core/ItemSignals.hpp"
#include "game/hud/HudFishingBobber.hpp"
#include "game/hud/PlayerSituation.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/player/FishingCatch.hpp"
#include "game/player/Weapon.hpp"
#include "game/world/DropContainers.hpp"

namespace game::player {

class Fishing : public Weapon {
 public:
  Fishing();

  items::ThingUse Type() const override { return items::ThingUse::FishingRod; }
  void Act(const items::Item* item) override;
  void Disable() override;

 private:
  enum class State {
    None,
    Action,  // the line is flying out
    Collide  // the float lies on the water
  };

  void Press();
  void Enter(State state);
  void OnCollide();
  void OnMiss();
  /// `condition` is true while a fish bites, so that a pull would catch it.
  void Catch(bool condition) { _isUse = condition; }
  void Take(bool result);
  void SuccessFishing();
  void DisableFishing();

  void OnBack();
  void OnSwimming(bool) { DisableFishing(); }
  void OnChangePosition(core::PositionType) { DisableFishing(); }

  FishingDrawer& _fishing = engine::Bound();
  FishingCatch& _catch = engine::Bound();
  hud::HudFishingBobber& _bobber = engine::Bound();
  const world::DropContainers& _dropContainers = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _position;
  core::ObservableRef<bool> _isLineOut = hud::kFishing.Own();

  State _state = State::None;
};

}  // namespace game::player
