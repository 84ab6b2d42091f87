// Where those who walk can go on the island, in the bunker or on the dove that the player visits.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/navigation/WalkMesh.hpp"
#include "game/core/RoutineHost.hpp"

namespace game::enemies {

struct IBuildNavMesh {
  virtual ~IBuildNavMesh() = default;
  /// Finds the ways over the ground in this box and half a floor around it, down to where the sea gets too
  /// deep to wade. They are there a moment later. Until then, and where there are none, everybody goes
  /// straight on. `height` is the room that a walker needs above the ground.
  virtual void EnableNavMesh(const glm::vec3& center, const glm::vec3& size, float cellSize = 0.15f,
                             float height = 1.8f) = 0;
  /// The same for a room that the player enters for a while. `LeaveRoom` brings back the ways outside.
  virtual void EnterRoom(const glm::vec3& center, const glm::vec3& size) = 0;
  virtual void LeaveRoom() = 0;
  /// Finds the ways over the same ground anew, after something there has changed. Does nothing before the
  /// first time.
  virtual void Rescan() = 0;
  /// Loads ways that were prepared and came with the game. `onEnd` hears whether there are any.
  virtual void LoadNav(const std::string& name, const std::function<void(bool)>& onEnd) = 0;
};

class BuildAStarNavMesh : public IBuildNavMesh {
 public:
  ~BuildAStarNavMesh() override { engine::WalkMesh::SetCurrent(nullptr); }
  void EnableNavMesh(const glm::vec3& center, const glm::vec3& size, float cellSize = 0.15f,
                     float height = 1.8f) override;
  void EnterRoom(const glm::vec3& center, const glm::vec3& size) override;
  void LeaveRoom() override;
  void Rescan() override;
  void LoadNav(const std::string& name, const std::function<void(bool)>& onEnd) override;

 private:
  struct Ground {
    std::optional<engine::Box> Box;  // looked at last
    float CellSize = 0, Height = 0;
  };
  struct Outside {
    Ground Seen;
    std::shared_ptr<engine::WalkMesh> Ways;  // none while they are still being found
  };

  engine::Routine Build(engine::Box box, float cellSize, float height);
  static void AddLadders();
  static void AddDoors();

  core::RoutineHost& _routineHost = engine::Bound();
  engine::RunningRoutine _taking;
  Ground _ground;
  std::optional<Outside> _outside;  // while the player is in a room
};

/// Lets things in a scene ask for new ways, after they have changed the ground.
class CreateNavMesh : public engine::Component {
 public:
  void Inject(IBuildNavMesh* buildNavMesh) { _buildNavMesh = buildNavMesh; }
  void Create() {
    if (_buildNavMesh) _buildNavMesh->Rescan();
  }

 private:
  IBuildNavMesh* _buildNavMesh = nullptr;
  FIELDS(CreateNavMesh)
  OPERATIONS(CreateNavMesh, Create)
};

}  // namespace game::enemies
