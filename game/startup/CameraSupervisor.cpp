#include "game/startup/CameraSupervisor.hpp"

#include "engine/scene/Describe.hpp"

namespace game::startup {

void CameraSupervisor::OnFrame() {
  if (!_camera) _camera = _mapIslandGenerator->GetCamera();
  if (!_camera) return;
  for (const auto& component : _components) {
    const auto place = component ? PlaceOf(component->ComponentUid()) : std::nullopt;
    if (place) component->Owner().SetPosition(*place);
  }
}

std::optional<glm::vec3> CameraSupervisor::PlaceOf(const std::string& uid) const {
  if (uid == "TutorialIsland") {
    const auto island = _mapIslandGenerator->GetIslandPos();
    return island ? std::optional(_camera->ToScreen(*island)) : std::nullopt;
  }
  if (uid != "Enter") return std::nullopt;
  if (!_mapIslandGenerator->IsEnterButton()) return glm::vec3(-30000, -30000, 0);  // off the screen
  return _camera->ToScreen(_mapIslandGenerator->GetEnterPos());
}

COMPONENT(CameraSupervisor)

}  // namespace game::startup
