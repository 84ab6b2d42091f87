// At home an axe takes constructions apart, blow by blow. Away from home or in danger it strikes like a
// weapon instead.
#pragma once

#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/player/BuildingHealthBarManager.hpp"
#include "game/player/Salvage.hpp"
#include "game/player/Weapon.hpp"

namespace game::player {

class Axe : public Weapon {
 public:
  items::ThingUse Type() const override { return items::ThingUse::Axe; }
  void Act(const items::Item* item) override;

 private:
  struct Aim {
    construction::NewBuildFullValue Building;
    glm::vec3 Point;
  };
  /// The building under the crosshair, if the axe reaches it. Its visible shape counts, not the box around
  /// it.
  std::optional<Aim> FindAim() const;
  /// The piece of the dove that was hit, or none.
  std::optional<construction::NewBuildFullValue> BuildingAt(const engine::physics::Hit& hit) const;

  void DestroyBuildings();
  void AddHitForBuilding(const construction::NewBuildFullValue& building);
  int CountHitsWhileAimed(int building) const;

  construction::NewBuildProxyHelper& _buildingHelper = engine::Bound();
  engine::Ref<construction::WoodChop> _woodChop = engine::Bound();
  Salvage _salvage;
  BuildingHealthBarManager& _healthBar = engine::Bound();
};

}  // namespace game::player
