// The bundle with what a dead player or a beaten enemy has left. It lies where they fell, or floats there.
// The player's own bundle has a flag, and a mark that is seen from afar.
#pragma once

#include "game/construction/NewBuild.hpp"
#include "game/hud/Marker.hpp"
#include "game/player/FloatingItemComponent.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::player {

class PlayerDropPrefab : public engine::Component {
 public:
  void Inject(hud::ListenMarker* listen, hud::UnlistenMarker* unlisten, construction::BuildNow* built);

  world::DropContainerComponent& DropContainer() const { return *_dropContainer; }
  /// Chooses a random look for the bundle and puts it on the ground below, on a floor that was built over it,
  /// or on the water. In a bunker the bundle stays where it is.
  void SetRandomPose(bool inBunker);
  /// Puts the bundle down anew if what it lay on has gone, or if something stands there now.
  void Settle();
  void ShowFlag(bool on) { _flag->SetActive(on); }
  /// The ground below `place` that one can stand on; none above the water.
  static std::optional<glm::vec3> GroundBelow(const glm::vec3& place);
  static std::shared_ptr<hud::Marker> MarkAt(const glm::vec3& ground, const std::string& uid);

 private:
  void OnStarted() override;
  void OnDestroyed() override;
  void PutDown();
  void OnBuilt(engine::Object& building, const construction::NewBuildValue& value);

  engine::Ref<world::DropContainerComponent> _dropContainer;
  engine::Ref<FloatingLook> _floating;
  engine::Ref<engine::Object> _flag;
  std::vector<engine::Ref<engine::Object>> _poses;
  FIELDS(PlayerDropPrefab, _dropContainer, _floating, _flag, _poses)

  hud::ListenMarker* _listenMarker = nullptr;
  hud::UnlistenMarker* _unlistenMarker = nullptr;
  std::shared_ptr<hud::Marker> _marker;
};

}  // namespace game::player
