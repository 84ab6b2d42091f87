// The button that leads to the map, home from an island, or away from strangers.
#pragma once

#include "game/bundles/OpenMap.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/core/StorySignals.hpp"
#include "game/hud/HudButton.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/map/RemoteDoveStarter.hpp"

namespace game::bundles {
class ProxyDownloadManager;
}
namespace game::construction {
class NewBuildProxyHelper;
}
namespace game::player {
class MovementController;
}
namespace game::quests {
class QuestManager;
}

namespace game::hud {

class MapButton : public HudButton {
 public:
  MapButton();
  void Refresh() override;
  void Press() override;

 private:
  void Refuse() override;
  void OnOpenStation(stations::UIStationComponent& station);
  void OnRemoteDoveFree(bool free) { _isRemoteDoveFree = free; }
  void OnBunker(bool start, const std::string&) { _inBunker = start; }

  bool IsWayHome() const;
  bool IsMapThere() const;
  void GoHome();
  void OpenMap();

  quests::QuestManager& _quests = engine::Bound();
  player::MovementController& _movement = engine::Bound();
  construction::NewBuildProxyHelper& _dove = engine::Bound();
  map::PlayerPositionManager& _position = engine::Bound();
  map::ExitFromRemoteDoveManager& _remoteDove = engine::Bound();
  core::DisableFishing& _disableFishing = engine::Bound();
  core::AlertsHide& _alertsHide = engine::Bound();
  bundles::OpenMap& _openMap = engine::Bound();
  const bundles::ProxyDownloadManager& _downloads = engine::Bound();
  core::GoHomeDove& _goHome = engine::Bound();
  bool _isRemoteDoveFree = false, _inBunker = false;
};

}  // namespace game::hud
