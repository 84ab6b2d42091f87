// Gathering: the hands take the right tool from wherever it is carried, and a stroke counts when it lands.
#pragma once

#include "game/core/CraftSignals.hpp"
#include "game/player/Activity.hpp"
#include "game/player/AudioActivity.hpp"
#include "game/player/CarriedTools.hpp"
#include "game/player/HelperRaycastForPickRes.hpp"
#include "game/stations/StationManager.hpp"

namespace game::player {

/// Of trees, plants and ore on islands.
class PickWithItem : public AudioActivity, public IActivityNonThing, public IActivityWithDurability {
 public:
  std::string Icon() const override;
  int Priority() const override { return 300; }
  bool Check() override;
  void Act(const items::Item*) override { Take(_helperRaycast.InView()); }
  bool IsUse() override { return _isUse; }
  void Disable() override { _isUse = false; }
  bool IsMyTool(const items::Item& item) const override;
  float GetDurability() override;

 protected:
  using Target = HelperRaycastForPickRes::Target;

  /// Whether the thing in view is for this activity, and there is something to take.
  virtual bool CheckNow() const { return _helperRaycast.IsPlayerOnIsland(); }
  virtual void Pick(const Target& target) { _pickaxeHit.Fire(*target.Thing); }

  /// One stroke. Without the tool for it the player is told.
  void Take(const Target& target);

  HelperRaycastForPickRes& _helperRaycast = engine::Bound();

 private:
  items::ThingUse ItemForPick() const;  // what the thing in view takes, `None` for bare hands
  void PickRes(const Target& target);

  world::PickaxeHit& _pickaxeHit = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  CarriedTools& _tools = engine::Bound();
  ArmsDrawer& _arms = engine::Bound();
  bool _isUse = false;    // a stroke is under way
  bool _isCheck = false;  // there is something to take
};

/// Of what has grown on the dove.
class PickWithAxeForGrowerStation : public PickWithItem {
 public:
  PickWithAxeForGrowerStation();

 private:
  bool CheckNow() const override;
  void Pick(const Target& target) override;
  void OnMarkerClick(stations::StationInstance& station);
  stations::StationInstance* StationOf(const engine::Object& plant) const;

  stations::StationManager& _stationManager = engine::Bound();
  const world::ResOnIslandData& _resources = engine::Bound();
  core::GrowerDropTake& _growerDrop = engine::Bound();
};

}  // namespace game::player
