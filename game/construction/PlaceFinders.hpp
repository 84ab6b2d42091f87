// Where a construction fits well, near the point at which the player aims. Each finder has an order of its
// own in which it looks through places; only the preview decides whether a place will do.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildPreview.hpp"

namespace game::construction {

struct INewBuildFinderPlace {
  virtual ~INewBuildFinderPlace() = default;
  /// Where the player should look to build what is previewed.
  virtual std::optional<glm::vec3> Find() = 0;
};

class AbstractFinder : public INewBuildFinderPlace {
 protected:
  using Points = std::vector<glm::vec3>;

  glm::vec3 GetFeet() const;
  std::optional<glm::vec3> FindFirst(const Points& points) const;
  std::optional<glm::vec3> FindNearest(Points points, const glm::vec3& aim) const;

  PreviewRayCaster& _caster = engine::Bound();
  NewBuildPreviewHelper& _helper = engine::Bound();
  INewBuildPreview& _preview = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  const NewBuildData& _data = engine::Bound();
};

class NewBuildFindPositionForFloor : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find() override;

 private:
  struct Cell {
    glm::vec3 Position;
    bool IsWithin;  // in the rectangle around the floors of this storey and of the storey below
  };
  /// Prefers the next free cell of the storey to a cell that makes the storey wider, and to a cell of the
  /// storey above.
  std::optional<glm::vec3> FindFrom(const glm::vec3& aim) const;
  std::vector<Cell> GetCells(float height) const;
};

/// Takes the point at which the player aims, else the middle of a floor that isn't at his feet, else any
/// point with room. Also for ladders, which stand on floors as well.
class NewBuildFindPositionForOrdinary : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find() override;
};

class NewBuildFindPositionForPillar : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find() override;
};

class NewBuildFindPositionForWall : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find() override;

 private:
  std::optional<glm::vec3> FindInLine(const glm::vec3& aim) const;
  std::optional<glm::vec3> FindInPoints(const glm::vec3& aim) const;
  bool HasWall(const glm::vec3& point) const { return _data.Check(point, {NewConstructionTypes::Wall}); }
  bool IsInside(const glm::vec3& point) const;  // between two floors
};

class NewBuildFindPositionForWallDecor : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find() override;
};

}  // namespace game::construction
