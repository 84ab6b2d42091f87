// Breaks what stands on strangers' doves, with the strongest tool for it that the player carries.
#pragma once

#include "engine/physics/Physics.hpp"
#include "game/construction/LiveBuildings.hpp"
#include "game/player/Activity.hpp"
#include "game/player/AudioActivity.hpp"
#include "game/player/CarriedTools.hpp"
#include "game/player/HitEffects.hpp"
#include "game/player/ReachSettings.hpp"
#include "game/player/WeaponModels.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::player {

class DestroyLiveBuildings : public AudioActivity, public IActivityNonThing, public IActivityWithDurability {
 public:
  struct Settings : ReachSettings {};

  std::string Icon() const override { return _whyNot ? "lock" : "icon_destroy"; }
  int Priority() const override { return 597; }
  bool Check() override;
  void Act(const items::Item*) override;
  /// Ends a blow that something else has cut short.
  void Step() override { _isUse = _isUse && ArmsDrawer::IsAnimate; }
  bool IsUse() override { return _isUse; }
  bool IsWork() const override { return true; }
  void Disable() override { _isUse = false; }
  bool IsMyTool(const items::Item& item) const override;
  float GetDurability() override;

 private:
  using Building = construction::LiveBgComponent;
  using Weapon = construction::WeaponForBuildings;

  std::optional<engine::physics::Hit> InSight() const;
  bool IsMeant(const Building& building) const;
  const char* WhyNot(const Building& building) const;  // the notice why the building can't be broken, or none
  const Weapon* FindWeapon() const;
  void TellWhatIsMissing();
  void HitBuilding(const Weapon& weapon, engine::Ref<Building> building, const glm::vec3& place);

  const Settings& _settings = engine::Bound();
  const construction::NewConstructions& _constructions = engine::Bound();
  const WeaponModels& _weapons = engine::Bound();
  construction::OnLiveBgDamage& _onLiveBgDamage = engine::Bound();
  HitEffects& _hitEffects = engine::Bound();
  const construction::Builder& _builder = engine::Bound();
  const world::DropContainerManager& _boxes = engine::Bound();
  CarriedTools& _tools = engine::Bound();
  ArmsDrawer& _arms = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();

  engine::Ref<Building> _building;  // the building in view, with an outline if it can be broken
  glm::vec3 _place{0};              // the point of the building that the player looks at
  const char* _whyNot = nullptr;
  std::string _seen;    // the name of the building that was counted last
  bool _isUse = false;  // a blow is under way
};

}  // namespace game::player
