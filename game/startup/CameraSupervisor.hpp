#pragma once

#include "game/map/MapIslandGenerator.hpp"
#include "game/quests/Interactable.hpp"

namespace game::startup {

/// Keeps two marks of the tutorial over the places of the map that they mean.
class CameraSupervisor : public engine::Component {
 public:
  void Inject(map::MapIslandGenerator& mapIslandGenerator) { _mapIslandGenerator = &mapIslandGenerator; }

 private:
  void OnStarted() override {
    for (auto* const each : Owner().FindAllBelow<quests::InteractableComponent>())
      _components.emplace_back(each);
  }
  void OnFrame() override;
  /// None: the mark stays where it is.
  std::optional<glm::vec3> PlaceOf(const std::string& uid) const;

  map::MapIslandGenerator* _mapIslandGenerator = nullptr;
  engine::Ref<engine::Camera> _camera;
  std::vector<engine::Ref<quests::InteractableComponent>> _components;
  FIELDS(CameraSupervisor)
};

}  // namespace game::startup
