#include "game/startup/MarkerInstaller.hpp"

#include <algorithm>

#include "engine/base/Text.hpp"
#include "engine/scene/Object.hpp"

namespace game::startup {
namespace {

std::string UidOf(const world::DropContainerComponent& drop) { return std::to_string(drop.Owner().Id()); }

}  // namespace

void MarkerInstaller::CreateMarkers(const std::vector<world::DropContainerComponent*>& pickables,
                                    bool withArrow) {
  int number = 0;
  for (world::DropContainerComponent* const drop : pickables) {
    ++number;
    const bool isTaught = withArrow || engine::Contains(drop->Uid, "Tutorial");
    const auto& marker = _markers.emplace_back(std::make_shared<hud::Marker>(hud::Marker{
        .Uid = UidOf(*drop),
        .SupportUid = isTaught ? "TutorialDrop" + std::to_string(number) : "",
        .Icon = "icon_box",
        .Position = drop->Owner().Position() + glm::vec3(0, 0.5f, 0),
        .DrawDistance = 5,
        .Less = true,
        .Scale = 1.5f,
        .OnClick = [this, drop = engine::Ref(drop)] { _onPickup.Fire(*drop); },
    }));
    _listenMarker.Fire(marker);
    drop->OnDestroyAction.Listen(this, &MarkerInstaller::OnDestroy);
  }
}

int MarkerInstaller::GetMarkerIndex(const world::DropContainerComponent& drop) const {
  const auto marker = std::ranges::find(_markers, UidOf(drop), &hud::Marker::Uid);
  return marker == _markers.end() ? -1 : static_cast<int>(marker - _markers.begin());
}

void MarkerInstaller::OnDestroy(world::DropContainerComponent& drop) {
  const int index = GetMarkerIndex(drop);
  if (index < 0) return;
  _unlistenMarker.Fire(_markers[index]);
  _markers.erase(_markers.begin() + index);
}

void MarkerInstaller::Dispose() {
  for (const auto& marker : std::exchange(_markers, {})) _unlistenMarker.Fire(marker);
}

}  // namespace game::startup
