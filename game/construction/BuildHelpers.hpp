// Where each type of construction snaps to, and what it needs to stand there.
#pragma once

#include <array>

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildSettings.hpp"
#include "game/construction/NewBuildView.hpp"
#include "game/construction/PreviewTrigger.hpp"

namespace game::construction {

struct INewBuildHelper {
  virtual ~INewBuildHelper() = default;
  virtual void Init(PreviewTrigger& trigger) = 0;  // called when another construction is previewed
  virtual glm::vec3 ToGrid(const glm::vec3& hit) = 0;
  /// Whether the construction could stand at `position`, wherever its preview is now. `size` is turned as the
  /// construction would be there.
  virtual bool CheckPlace(const glm::vec3& position, const glm::vec3& size) = 0;
  /// The room that the construction would take at `position`.
  virtual engine::Box RoomAt(const glm::vec3& position, const glm::vec3& size) const = 0;
  /// Why `CheckPlace` refused a place last, as one of the keys below.
  virtual const std::string& WhyNot() const = 0;
};

// Why a construction can't stand somewhere. Keys of the texts "Build.WhyNot".
inline constexpr char kTaken[] = "Taken", kNoFloorBeside[] = "NoFloorBeside",
                      kNoFloorBelow[] = "NoFloorBelow", kNoWallBelow[] = "NoWallBelow",
                      kNoOpening[] = "NoOpening", kNoWall[] = "NoWall", kTooFar[] = "TooFar";

class AbstractBuildHelper : public INewBuildHelper {
 public:
  void Init(PreviewTrigger& trigger) override;
  engine::Box RoomAt(const glm::vec3& position, const glm::vec3& size) const override;
  const std::string& WhyNot() const override { return _whyNot; }

 protected:
  /// Returns `is`. When it is false, `whyNot` is remembered for the player.
  bool Expect(bool is, const char* whyNot) {
    if (!is) _whyNot = whyNot;
    return is;
  }
  /// The four neighbours of a cell: left, right, ahead, behind.
  static constexpr glm::vec3 kNear[] = {{-1, 0, 0}, {1, 0, 0}, {0, 0, 1}, {0, 0, -1}};

  glm::vec3 GetGridForFloor(const glm::vec3& hit) const;
  /// Whether something is in the way at `position`, apart from what this type ignores. True before the first
  /// preview.
  bool IsCollideByTrigger(const glm::vec3& position, const glm::vec3& size) const {
    return !_trigger || _trigger->IsCollide(RoomAt(position, size));
  }
  /// Whether something of the layer is just below `position`.
  bool IsCollideWithLayer(const glm::vec3& position, const glm::vec3& size, const std::string& layer) const;
  /// Whether something of the layer is in the box that stands at `position`, or above it up to the box's
  /// height. Objects named "Head" don't count. Only tests call this at present.
  static bool IsCollideWithLayer2(const glm::vec3& position, const glm::vec3& size, const std::string& layer);
  /// Whether anything at all is in the box that stands at `position`, or anywhere above the box. Only tests
  /// call this at present.
  static bool IsCollide(const glm::vec3& position, const glm::vec3& size);
  static std::array<glm::vec3, 4> Corners(const glm::vec3& position, const glm::vec3& size);
  /// Whether all four corners stand on floors.
  bool HasFoundation(const glm::vec3& position, const glm::vec3& size) const;
  bool IsFloorAt(const glm::vec3& point) const;

  const NewBuildSettings& _settings = engine::Bound();
  const NewBuildData& _data = engine::Bound();
  const NewConstructions& _constructions = engine::Bound();
  engine::Ref<PreviewTrigger> _trigger;  // none before the first preview

 private:
  std::string _whyNot;
};

class NewBuildHelperForFloor : public AbstractBuildHelper {
 public:
  using AbstractBuildHelper::AbstractBuildHelper;
  glm::vec3 ToGrid(const glm::vec3& hit) override { return GetGridForFloor(hit); }
  bool CheckPlace(const glm::vec3& position, const glm::vec3& size) override;

 protected:
  virtual bool CheckOnGroundFloor(const glm::vec3& position, const glm::vec3& size);
  virtual bool CheckOnHighFloor(const glm::vec3& position, const glm::vec3& size);
  bool ClosesLadder(const glm::vec3& position, const glm::vec3& size) const;
};

class NewBuildHelperInWater : public NewBuildHelperForFloor {
  using NewBuildHelperForFloor::NewBuildHelperForFloor;
  bool CheckOnHighFloor(const glm::vec3&, const glm::vec3&) override { return false; }
};

/// Half floors are triangles: two of them fill a cell, and a single half floor joins other floors by its full
/// edges.
class NewBuildHelperForFloorHalf : public NewBuildHelperForFloor {
 public:
  using NewBuildHelperForFloor::NewBuildHelperForFloor;
  bool CheckPlace(const glm::vec3& position, const glm::vec3& size) override;

  std::vector<float> Angles;  // the angles that fit at the place checked last

 private:
  bool CheckOnGroundFloor(const glm::vec3& position, const glm::vec3& size) override;
};

class NewBuildHelperForOrdinary : public AbstractBuildHelper {
 public:
  using AbstractBuildHelper::AbstractBuildHelper;
  using AbstractBuildHelper::HasFoundation;
  void Init(PreviewTrigger& trigger) override;
  glm::vec3 ToGrid(const glm::vec3& hit) override { return hit; }
  bool CheckPlace(const glm::vec3& position, const glm::vec3& size) override {
    return Expect(!IsCollideByTrigger(position, size), kTaken) &&
           Expect(HasFoundation(position, size), kNoFloorBelow);
  }
};

/// A big ladder stands on the middle of a cell's edge, below an opening.
class NewBuildHelperForBigLadder : public AbstractBuildHelper {
 public:
  using AbstractBuildHelper::AbstractBuildHelper;
  void Init(PreviewTrigger& trigger) override;
  glm::vec3 ToGrid(const glm::vec3& hit) override;
  bool CheckPlace(const glm::vec3& position, const glm::vec3& size) override;
};

/// Pillars stand on corners of floors.
class NewBuildHelperForPillar : public AbstractBuildHelper {
 public:
  using AbstractBuildHelper::AbstractBuildHelper;
  void Init(PreviewTrigger& trigger) override;
  glm::vec3 ToGrid(const glm::vec3& hit) override;
  bool CheckPlace(const glm::vec3& position, const glm::vec3& size) override;
  const std::vector<glm::vec3>& Points() const { return _points; }

 private:
  void FillPoints();  // called by each `ToGrid`, because floors may have been built or broken

  std::vector<glm::vec3> _points;
};

/// Walls stand on sides of floors, and across half floors.
class NewBuildHelperForWall : public AbstractBuildHelper {
 public:
  using AbstractBuildHelper::AbstractBuildHelper;
  void Init(PreviewTrigger& trigger) override;
  glm::vec3 ToGrid(const glm::vec3& hit) override;
  bool CheckPlace(const glm::vec3& position, const glm::vec3& size) override;

  const std::vector<glm::vec3>& Points() const { return _points; }
  /// The angle of a wall on one of the `Points`: 0 along z, 90 along x, 45 or 135 across a half floor.
  float AngleAt(const glm::vec3& point) const;

 private:
  void FillPoints();

  // The points where the angle of a wall is 0, 90, 45 and 135, in this order.
  std::vector<glm::vec3> _normalPoints, _rotatedPoints, _normalHalfPoints, _rotatedHalfPoints;
  std::vector<glm::vec3> _points;  // all points
};

/// Decorations hang on walls, where a `WallMarker` is.
class NewBuildHelperForWallDecor : public AbstractBuildHelper {
 public:
  using AbstractBuildHelper::AbstractBuildHelper;
  void Init(PreviewTrigger& trigger) override;
  glm::vec3 ToGrid(const glm::vec3& hit) override;
  bool CheckPlace(const glm::vec3& position, const glm::vec3& size) override;
  engine::Box RoomAt(const glm::vec3& position, const glm::vec3& size) const override;

  std::vector<glm::vec3> Points() const;
  float AngleAt(const glm::vec3& point) const;

 private:
  struct WallDecorPoint {
    glm::vec3 Position;
    float Angle;
    glm::vec3 Outward;  // direction away from the wall
  };
  void FillPoints();
  const WallDecorPoint* FindAt(const glm::vec3& point) const;

  const NewBuildView& _view = engine::Bound();
  std::vector<WallDecorPoint> _points;
};

}  // namespace game::construction
