// Where those who walk can go on the island, in the bunker or on the dove that the player visits.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/navigation/WalkMesh.hpp"
#include "game/core/RoutineHost.hpp"

namespace game::enemies {

struct IBuildNavMesh {
  virtual ~IBuildNavMesh() = default;
  /// The ground of this box and half a floor around it, down to where the sea gets too deep to wade. There a
  /// moment later; until then, and where nobody can walk, everybody goes straight on. `height`: that one
  /// needs above the ground.
  virtual void EnableNavMesh(const glm::vec3& center, const glm::vec3& size, float cellSize = 0.15f,
                             float height = 1.8f) = 0;
  /// The same for a room that the player enters for a while. `LeaveRoom` brings back the ways outside.
  virtual void EnterRoom(const glm::vec3& center, const glm::vec3& size) = 0;
  virtual void LeaveRoom() = 0;
  /// Looks at the same ground again, where something has changed. Nothing happens where nobody has looked.
  virtual void Rescan() = 0;
  /// One that was prepared and came with the game. `onEnd` hears whether there is one.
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
  engine::Routine Build(engine::Box box, float cellSize, float height);
  static void AddLadders();
  static void AddDoors();

  core::RoutineHost& _routineHost = engine::Bound();
  engine::RunningRoutine _taking;
  struct Ground {
    std::optional<engine::Box> Box;  // looked at last
    float CellSize = 0, Height = 0;
  };
  Ground _ground, _outside;
  std::shared_ptr<engine::WalkMesh> _waysOutside;  // while the player is in a room
};

/// For whatever in a scene changes the ways there.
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
