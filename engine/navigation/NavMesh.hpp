// The ground that can be walked on, found at run time from the colliders in a box, and the agents that walk
// there.
#pragma once

#include <functional>
#include <future>
#include <memory>
#include <string>
#include <vector>

#include "engine/physics/Physics.hpp"

namespace engine {

struct NavMeshSettings {
  float CellSize = 0.15f;
  float AgentRadius = 0.3f, AgentHeight = 1.8f;
  float StepHeight = 0.4f, Slope = 50;
  LayerMask Layers = LayerMask::All();
  FIELDS(NavMeshSettings, CellSize, AgentRadius, AgentHeight, StepHeight, Slope, Layers)
};

class NavMesh {
 public:
  /// Builds the mesh from everything solid in the box as it stands now. Empty when nothing there can be
  /// walked on.
  static std::shared_ptr<NavMesh> Build(const Box& box, const NavMeshSettings& settings = {});
  /// Builds the mesh on another thread, as that takes up to a second for a whole island. The future's `get`
  /// belongs on the main thread, and waits until the mesh is done.
  static std::future<std::shared_ptr<NavMesh>> BuildAsync(const Box& box,
                                                          const NavMeshSettings& settings = {});
  /// A mesh stored by `Save`. Null when the file is missing or is no such mesh.
  static std::shared_ptr<NavMesh> Load(const std::string& file);
  void Save(const std::string& file) const;
  ~NavMesh();

  bool IsEmpty() const;
  /// Whether the point lies in the space of which the mesh was made.
  bool Covers(const glm::vec3& point) const;
  /// The nearest point of the mesh within `reach`, or none.
  std::optional<glm::vec3> Nearest(const glm::vec3& point, float reach = 2) const;
  /// The points of a route, with a straight line from each to the next, from `from` to `to` or to the nearest
  /// point that can be reached. Empty when there is no route.
  std::vector<glm::vec3> FindPath(const glm::vec3& from, const glm::vec3& to) const;
  /// Whether a route goes from one of its points to the next by a link.
  bool IsLink(const glm::vec3& from, const glm::vec3& to) const;
  std::optional<glm::vec3> RandomPoint() const;
  /// Whether a straight line from `from` to `to` can be walked.
  bool IsStraight(const glm::vec3& from, const glm::vec3& to) const;
  /// Where a step by `way` ends: on the ground, and along its edge where that is in the way. Keeps `room`
  /// more metres from edges than usual, as far as there is space. None when `from` lies beside the mesh.
  std::optional<glm::vec3> Step(const glm::vec3& from, const glm::vec3& way, float room = 0) const;

  /// Adds a bridge that routes may use where the ground has a gap, such as a ladder or a door. `Step` doesn't
  /// use it.
  void AddLink(const glm::vec3& from, const glm::vec3& to);

  /// The mesh that agents of this scene walk on; may be none.
  static const std::shared_ptr<NavMesh>& Current();
  static void SetCurrent(std::shared_ptr<NavMesh> mesh);

 private:
  NavMesh();
  struct Data;
  std::unique_ptr<Data> _data;
};

/// Walks by itself to where it is sent. Without a mesh it stands still.
class NavAgent : public Component {
 public:
  bool IsOnMesh() const;
  bool SetDestination(const glm::vec3& point);  // false without any route; one may end short of the point
  const std::vector<glm::vec3>& Way() const { return _way; }
  bool HasArrived() const { return _way.empty(); }
  void SetStopped(bool stopped) { _stopped = stopped; }
  const glm::vec3& Velocity() const { return _velocity; }

  float Speed = 3.5f, Acceleration = 8, TurnSpeed = 360, StopDistance = 0;
  bool TurnsItself = true;

 private:
  void OnFrame() override;

  std::vector<glm::vec3> _way;
  glm::vec3 _destination{0};
  glm::vec3 _velocity{0};
  bool _stopped = false;

  FIELDS(NavAgent, Speed, Acceleration, TurnSpeed, StopDistance, TurnsItself)
};

}  // namespace engine
