#pragma once

#include <vector>

#include "engine/container/Bound.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/hud/Marker.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::startup {

/// Marks boxes on the play screen until they are gone. A tap on the mark opens the box.
class MarkerInstaller {
 public:
  /// `withArrow` lets lessons point at each of these boxes. They can always point at boxes of the tutorial.
  void CreateMarkers(const std::vector<world::DropContainerComponent*>& pickables, bool withArrow);
  int GetMarkerIndex(const world::DropContainerComponent& drop) const;  // -1 without a mark
  void Dispose();                                                       // takes all marks away

 private:
  void OnDestroy(world::DropContainerComponent& drop);

  hud::ListenMarker& _listenMarker = engine::Bound();
  hud::UnlistenMarker& _unlistenMarker = engine::Bound();
  core::OnPickupDropContainer& _onPickup = engine::Bound();
  std::vector<std::shared_ptr<hud::Marker>> _markers;
};

}  // namespace game::startup
