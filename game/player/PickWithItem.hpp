// Gathering, on islands and from what has grown on the dove. The hands take the right tool from wherever it
// is carried, and a stroke counts when it lands.
#pragma once

#include "game/core/CraftSignals.hpp"
#include "game/player/Activity.hpp"
#include "game/player/AudioActivity.hpp"
#include "game/player/CarriedTools.hpp"
#include "game/player/HelperRaycastForPickRes.hpp"
#include "game/stations/StationManager.hpp"

namespace game::player {

class PickWithItem : public AudioActivity, public IActivityNonThing, public IActivityWithDurability {
 public:
  PickWithItem();

  std::string Icon() const override;
  int Priority() const override { return 300; }
  bool Check() override;
  void Act(const items::Item*) override;
  bool IsUse() override { return _isUse; }
  void Disable() override { _isUse = false; }
  bool IsWork() const override { return true; }
  bool RepeatsWhileHeld() const override { return _isCheck && ItemForPick() != items::ThingUse::None; }
  bool IsMyTool(const items::Item& item) const override;
  float GetDurability() override;

 private:
  using Target = HelperRaycastForPickRes::Target;

  items::ThingUse ItemForPick() const;          // the tool for the thing in view, `None` for bare hands
  bool RequireTool(items::ThingUse use) const;  // tells the player when the tool is missing
  stations::StationInstance* StationOf(const engine::Object& plant) const;

  void OnGatherIt(engine::Object& thing);
  void OnMarkerClick(stations::StationInstance& station);
  void Take(const Target& target);
  void PickRes(const Target& target);

  HelperRaycastForPickRes& _helperRaycast = engine::Bound();
  const world::ResOnIslandData& _resources = engine::Bound();
  stations::StationManager& _stationManager = engine::Bound();
  CarriedTools& _tools = engine::Bound();
  ArmsDrawer& _arms = engine::Bound();
  world::PickaxeHit& _pickaxeHit = engine::Bound();
  core::GrowerDropTake& _growerDrop = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  bool _isUse = false;    // a stroke is under way
  bool _isCheck = false;  // there is something to take in view
};

}  // namespace game::player
