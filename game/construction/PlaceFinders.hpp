// Where a construction fits well, near the point at which the player aims.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildPreviewHelper.hpp"
#include "game/construction/PreviewRayCaster.hpp"

namespace game::construction {

struct INewBuildFinderPlace {
  virtual ~INewBuildFinderPlace() = default;
  virtual std::optional<glm::vec3> Find(const NewConstructionsValue& construction) = 0;
};

class AbstractFinder : public INewBuildFinderPlace {
 protected:
  /// The point in the middle of the screen, or that of the camera, snapped as the construction is.
  glm::vec3 GetAim(const NewConstructionsValue& construction) const;
  glm::vec3 GetCamera() const;
  glm::vec3 ToGrid(const glm::vec3& point, const NewConstructionsValue& construction) const {
    return _helper.ToGrid(point, construction);
  }
  bool CheckPlace(const glm::vec3& point, const NewConstructionsValue& construction) const {
    return _helper.CheckPlace(point, 0, construction);
  }
  bool IsSeen(const glm::vec3& point) const;  // no wall hides it
  bool IsInReach(const glm::vec3& point) const;
  /// Those of the floors that don't lie below the player's feet, the nearest first.
  std::vector<glm::vec3> GetFloorsAround(const glm::vec3& aim) const;

  PreviewRayCaster& _caster = engine::Bound();
  NewBuildPreviewHelper& _helper = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  const NewBuildData& _data = engine::Bound();
};

class NewBuildFindPositionForFloor : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find(const NewConstructionsValue& construction) override;

 private:
  std::optional<glm::vec3> FindFrom(const glm::vec3& start, const NewConstructionsValue& construction);
  /// Free cells of the rectangle around a storey, so many cells wider on every side.
  std::vector<glm::vec3> GetSquares(glm::vec3 position, int addSize,
                                    const NewConstructionsValue& construction) const;
};

class NewBuildFindPositionForOrdinary : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find(const NewConstructionsValue& construction) override;

 private:
  bool IsFree(const glm::vec3& point) const;
};

class NewBuildFindPositionForPillar : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find(const NewConstructionsValue& construction) override;
};

class NewBuildFindPositionForWall : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find(const NewConstructionsValue& construction) override;

 private:
  std::optional<glm::vec3> FindInLine(const glm::vec3& aim, const NewConstructionsValue& construction) const;
  std::optional<glm::vec3> FindInPoints(const glm::vec3& aim) const;
  bool IsBetweenFloors(const glm::vec3& point, const glm::vec3& way) const;
  bool IsInside(const glm::vec3& point) const;
  std::optional<glm::vec3> FindInAll(const glm::vec3& aim, NewConstructionTypes type,
                                     const NewConstructionsValue& construction) const;
};

class NewBuildFindPositionForWallDecor : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find(const NewConstructionsValue& construction) override;
};

class NewBuildFinderForBigLadder : public AbstractFinder {
 public:
  std::optional<glm::vec3> Find(const NewConstructionsValue& construction) override;
};

}  // namespace game::construction
