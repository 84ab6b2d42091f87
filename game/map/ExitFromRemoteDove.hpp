// The boat beside the dove of strangers, in which the player came and leaves.
#pragma once

#include "game/core/ItemSignals.hpp"
#include "game/hud/Marker.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::quests {
class QuestManager;
}
namespace game::map {

class ExitFromRemoteDoveManager {
 public:
  /// Makes the boat. `onBack` runs when the player leaves.
  void BoatGenerator(const glm::vec3& place, ui::Action onBack);
  void DestroyBoat();
  void ReturnFromDove();
  void AskToLeave();

 private:
  void OnBoatMarker();

  hud::ListenMarker& _listenMarker = engine::Bound();
  hud::UnlistenMarker& _unlistenMarker = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  quests::QuestManager& _quests = engine::Bound();
  core::OnPickupDropContainer& _onPickup = engine::Bound();
  engine::Ref<engine::Object> _boat;
  std::shared_ptr<hud::Marker> _boatMarker;
  ui::Action _onBack;
};

}  // namespace game::map
