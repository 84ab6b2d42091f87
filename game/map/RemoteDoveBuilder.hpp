// The dove of strangers whom the player visits: builds it up, and knows where on it somebody finds room.
#pragma once

#include "game/construction/LiveBuildings.hpp"
#include "game/enemies/BuildAStarNavMesh.hpp"
#include "game/map/DoveEdge.hpp"

namespace game::map {

class RemoteDoveBuilder : public IDoveEdge {
 public:
  /// Loads one kind of piece a frame, so that the dove then stands at once.
  engine::Routine Prepare(construction::BuilderJson layout);
  /// False when there is nothing to stand on; then it has left nothing behind.
  bool Create(const construction::BuilderJson& layout, const glm::vec3& position);
  void Destroy();
  /// As it stands now, with its places in the world.
  construction::BuilderJson GetCurrentBuildings() const;
  std::vector<construction::ConstructionInstance*> GetInstances() const {
    return _builder.GetConstructions();
  }
  float GetRecommenedDistance(const glm::vec3& center) const {
    return _builder.GetRecommenedDistance(center);
  }

  /// Lets those who live there find their ways.
  void CreateNavMesh();
  /// Those that open to the player.
  static void EnableDoors(bool enable);
  /// Only the one that is nearest to the player.
  static void EnableTutorialDoors(const glm::vec3& player);

  glm::vec3 GetCenter() const;
  /// On the water beside a floor, where a boat fits.
  glm::vec3 GetPlaceWithoutSections() const;
  /// A floor beside a workshop, but not this one.
  glm::vec3 GetFreeSectionFromCenter(const glm::vec3& expect) const;
  PositionWithDirection GetSectionWithOutsideNearPosition(const glm::vec3& near) const override;

 private:
  using SectionRef = construction::Building::SectionRef;

  void Settle(construction::ConstructionInstance& instance);
  std::vector<SectionRef> GetFloors() const;  // on the water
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
