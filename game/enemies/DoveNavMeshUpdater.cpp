#include "game/enemies/DoveNavMeshUpdater.hpp"

#include "engine/base/Clock.hpp"

namespace game::enemies {

void DoveNavMeshUpdater::Update() {
  // Seconds between two checks, and seconds without boarders after which the navmesh counts as outdated.
  constexpr double kOften = 0.5, kForgotten = 5;
  const double now = engine::clock::Game();
  const bool isFirst = std::exchange(_asked, now) < now - kForgotten;
  if (!isFirst && now < _nextLook) return;
  _nextLook = now + kOften;
  const construction::NewBuildings buildings = _dove.GetAll();
  const size_t standing = Summarize(buildings);
  if (!isFirst && standing == _known) return;
  _known = standing;

  constexpr float kHeight = 9, kCellSize = 0.1f, kDoorway = 1.5f;  // metres; enemies duck in doorways
  glm::vec3 size(0, kHeight, 0);
  for (const construction::NewBuildFullValue& each : buildings)
    size = glm::max(size, glm::abs(each.Value->Position) * 2.f + glm::vec3(0, 1, 0));
  if (std::exchange(_size, size) == size && !isFirst) return _buildNavMesh.Rescan();
  _buildNavMesh.EnableNavMesh({0, 0, 0}, size, kCellSize, kDoorway);
}

size_t DoveNavMeshUpdater::Summarize(const construction::NewBuildings& buildings) const {
  size_t sum = buildings.size();
  const auto add = [&](float part) { sum = sum * 31 + std::hash<float>()(part); };
  for (const construction::NewBuildFullValue& each : buildings)
    for (const glm::vec3& part : {each.Value->Position, each.Value->Angle})
      for (int axis = 0; axis < 3; ++axis) add(part[axis]);
  return sum;
}

}  // namespace game::enemies
