// Builds the navmesh for all enemies who walk: on an island, in a bunker or on a dove.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/navigation/NavMesh.hpp"
#include "game/core/RoutineHost.hpp"

namespace game::enemies {

struct IBuildNavMesh {
  virtual ~IBuildNavMesh() = default;
  /// Builds the navmesh of this box and a little around it, down to where the sea gets too deep to wade. This
  /// takes a moment. Meanwhile, and wherever there is no way, enemies walk straight on. `height` is the room
  /// that a walker needs above the ground.
  virtual void EnableNavMesh(const glm::vec3& center, const glm::vec3& size, float cellSize = 0.15f,
                             float height = 1.8f) = 0;
  /// Builds that of a room that the player enters for a while. `LeaveRoom` brings back the one outside.
  virtual void EnterRoom(const glm::vec3& center, const glm::vec3& size) = 0;
  virtual void LeaveRoom() = 0;
  /// Builds the present navmesh anew, after something on its ground has changed. Does nothing when there is
  /// none yet, or a loaded one.
  virtual void Rescan() = 0;
  /// Loads a navmesh that came with the game. `onEnd` gets false when that fails.
  virtual void LoadNav(const std::string& name, const std::function<void(bool)>& onEnd) = 0;
};

class BuildAStarNavMesh : public IBuildNavMesh {
 public:
  ~BuildAStarNavMesh() override { engine::NavMesh::SetCurrent(nullptr); }
  void EnableNavMesh(const glm::vec3& center, const glm::vec3& size, float cellSize = 0.15f,
                     float height = 1.8f) override;
  void EnterRoom(const glm::vec3& center, const glm::vec3& size) override;
  void LeaveRoom() override;
  void Rescan() override;
  void LoadNav(const std::string& name, const std::function<void(bool)>& onEnd) override;

 private:
  struct Ground {
    std::optional<engine::Box> Box;  // none before the first navmesh, and for a loaded one
    float CellSize = 0, Height = 0;
  };
  struct Outside {
    Ground Seen;
    std::shared_ptr<engine::NavMesh> Mesh;  // null while it is still being built
  };

  engine::Routine Build(engine::Box box, float cellSize, float height);
  static void AddLadders();
  static void AddDoors();

  core::RoutineHost& _routineHost = engine::Bound();
  engine::RunningRoutine _taking;
  Ground _ground;
  std::optional<Outside> _outside;  // while the player is in a room
};

/// Lets an object of a scene have the navmesh built anew, after it has changed the ground.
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
