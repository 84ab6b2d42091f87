#include "game/map/ExitFromRemoteDove.hpp"

#include "engine/app/Window.hpp"
#include "game/bundles/Resources.hpp"
#include "game/core/Caster.hpp"
#include "game/map/BackToMapPopup.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::map {

void ExitFromRemoteDoveManager::BoatGenerator(const glm::vec3& place, ui::Action onBack) {
  constexpr float kAbove = 1.2f, kNear = 3;
  _onBack = std::move(onBack);
  if (engine::Object* const boat =
          bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Common, "RemoteDoveBoat")) {
    _boat = engine::Copy(*boat);
    _boat->SetPosition(place);
  }
  _boatMarker = std::make_shared<hud::Marker>(hud::Marker{.Uid = "BoatMarker",
                                                          .Icon = "function_icon_10",
                                                          .Position = place + glm::vec3(0, kAbove, 0),
                                                          .DrawDistance = kNear,
                                                          .Less = true,
                                                          .IsHiddenByWalls = true,
                                                          .OnClick = [this] { OnBoatMarker(); },
                                                          .IsForKey = true});
  _listenMarker.Fire(_boatMarker);
}

void ExitFromRemoteDoveManager::DestroyBoat() {
  if (_boat) _boat->Destroy();
  _boat = nullptr;
}

/// Asks whether to leave. If the captured mouse aims at something to loot, the player opens that instead,
/// because the boat's mark can cover it.
void ExitFromRemoteDoveManager::OnBoatMarker() {
  constexpr float kReach = 4;
  auto* const bundle = engine::Window::IsMouseCaptured()
                           ? core::Caster().Cast<world::DropContainerComponent>(kReach, {"DropContainer"})
                           : nullptr;
  bundle ? _onPickup.Fire(*bundle) : AskToLeave();
}

void ExitFromRemoteDoveManager::AskToLeave() {
  if (!_quests.IsTooEarlyToSail())
    _windows.Window<BackToMapPopupManager, ui::Action>().Fire([this] { ReturnFromDove(); });
}

void ExitFromRemoteDoveManager::ReturnFromDove() {
  if (_boatMarker) _unlistenMarker.Fire(std::exchange(_boatMarker, nullptr));
  ui::Do(std::exchange(_onBack, nullptr));
}

}  // namespace game::map
