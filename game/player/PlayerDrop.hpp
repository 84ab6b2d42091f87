// The bundle with everything that a dead player had on him. It lies where he fell, or floats there, and is
// marked from afar.
#pragma once

#include "game/hud/Marker.hpp"
#include "game/player/FloatingItemComponent.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::player {

class PlayerDropPrefab : public engine::Component {
 public:
  void Inject(hud::ListenMarker* listen, hud::UnlistenMarker* unlisten);

  world::DropContainerComponent& DropContainer() const { return *_dropContainer; }
  /// One of its looks, on the ground below or on the water. In a bunker it stays where it is.
  void SetRandomPose(bool inBunker);
  /// None above the water.
  static std::optional<glm::vec3> GroundBelow(const glm::vec3& place);

 private:
  void OnStarted() override;
  void OnDestroyed() override;
  void PutDown();

  engine::Ref<world::DropContainerComponent> _dropContainer;
  engine::Ref<FloatingLook> _floating;
  std::vector<engine::Ref<engine::Object>> _poses;
  FIELDS(PlayerDropPrefab, _dropContainer, _floating, _poses)

  hud::ListenMarker* _listenMarker = nullptr;
  hud::UnlistenMarker* _unlistenMarker = nullptr;
  std::shared_ptr<hud::Marker> _marker;
};

}  // namespace game::player
