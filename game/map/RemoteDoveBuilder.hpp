// Builds the dove of the strangers whom the player visits, and finds free places on it.
#pragma once

#include "game/construction/LiveBuildings.hpp"
#include "game/enemies/BuildAStarNavMesh.hpp"
#include "game/map/DoveEdge.hpp"

namespace game::map {

class RemoteDoveBuilder : public IDoveEdge {
 public:
  /// Loads the kinds of pieces in the layout, one a frame, so that `Create` doesn't take long.
  engine::Routine Prepare(construction::BuilderJson layout);
  /// Returns false for a layout without a floor, and then leaves nothing in the scene.
  bool Create(const construction::BuilderJson& layout, const glm::vec3& position);
  void Destroy();
  /// The dove's layout as it stands now, with positions in the world.
  construction::BuilderJson GetCurrentBuildings() const;
  std::vector<construction::ConstructionInstance*> GetInstances() const {
    return _builder.GetConstructions();
  }
  float GetRecommenedDistance(const glm::vec3& center) const {
    return _builder.GetRecommenedDistance(center);
  }

  /// Lets strangers find their way over the dove.
  void CreateNavMesh();
  /// Sets whether doors open when the player comes near.
  static void EnableDoors(bool enable);
  /// Lets only the door nearest to the player open.
  static void EnableTutorialDoors(const glm::vec3& player);

  glm::vec3 GetCenter() const;
  /// A place on the water beside a floor, where a boat fits.
  glm::vec3 GetPlaceWithoutSections() const;
  /// A free floor away from `expect`, if possible beside a workshop. Without a free floor, any floor.
  glm::vec3 GetFreeSectionFromCenter(const glm::vec3& expect) const;
  PositionWithDirection GetSectionWithOutsideNearPosition(const glm::vec3& near) const override;

 private:
  using SectionRef = construction::Building::SectionRef;

  void Settle(construction::ConstructionInstance& instance);
  std::vector<SectionRef> GetFloors() const;  // without upper floors
  bool IsFree(const construction::Section& floor, const glm::ivec2& way) const;
  bool HasStation(const construction::Section& floor, const glm::ivec2& way) const;

  const construction::Constructions& _constructions = engine::Bound();
  construction::Builder& _builder = engine::Bound();
  construction::IConstructionSource& _source = engine::Bound();
  construction::LiveBgManager& _liveBgManager = engine::Bound();
  enemies::IBuildNavMesh& _buildNavMesh = engine::Bound();
  engine::Ref<engine::Object> _container;
};

}  // namespace game::map
