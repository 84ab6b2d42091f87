// Where a construction fits well, near the point at which the player aims. Each type has an order of its own
// in which places are looked through; whether one will do only the preview tells.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildPreview.hpp"

namespace game::construction {

struct INewBuildFinderPlace {
  virtual ~INewBuildFinderPlace() = default;
  /// Where the player should look to build what is previewed.
  virtual std::optional<glm::vec3> Find(const NewConstructionsValue& construction) = 0;
};

class AbstractFinder : public INewBuildFinderPlace {
 protected:
  using Points = std::vector<glm::vec3>;

  /// The point in the middle of the screen, or that of the camera, snapped as the construction is.
  glm::vec3 GetAim(const NewConstructionsValue& construction) const;
  glm::vec3 GetCamera() const;
  glm::vec3 ToGrid(const glm::vec3& point, const NewConstructionsValue& construction) const {
    return _helper.ToGrid(point, construction);
  }
  std::optional<glm::vec3> FindFirst(const Points& points) const;
  std::optional<glm::vec3> FindNearest(Points points, const glm::vec3& aim) const;
  /// Those of the player's storey that don't lie below his feet.
  Points GetFloorsAround() const;

  PreviewRayCaster& _caster = engine::Bound();
  NewBuildPreviewHelper& _helper = engine::Bound();
  INewBuildPreview& _preview = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  const NewBuildData& _data = engine::Bound();
};

class NewBuildFindPositionForFloor : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find(const NewConstructionsValue& construction) override;

 private:
  std::optional<glm::vec3> FindFrom(const glm::vec3& start, const NewConstructionsValue& construction) const;
  /// Free cells of the rectangle around a storey, so many cells wider on every side.
  Points GetSquares(glm::vec3 position, int addSize, const NewConstructionsValue& construction) const;
};

/// Also for ladders, which stand on floors as well.
class NewBuildFindPositionForOrdinary : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find(const NewConstructionsValue& construction) override;
};

class NewBuildFindPositionForPillar : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find(const NewConstructionsValue& construction) override;
};

class NewBuildFindPositionForWall : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find(const NewConstructionsValue& construction) override;

 private:
  std::optional<glm::vec3> FindInLine(const glm::vec3& aim) const;
  std::optional<glm::vec3> FindInPoints(const glm::vec3& aim) const;
  bool HasWall(const glm::vec3& point) const { return _data.Check(point, {NewConstructionTypes::Wall}); }
  bool IsInside(const glm::vec3& point) const;  // between two floors
};

class NewBuildFindPositionForWallDecor : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find(const NewConstructionsValue& construction) override;
};

}  // namespace game::construction
