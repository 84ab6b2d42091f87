#include "game/hud/MapButton.hpp"

#include "game/bundles/ProxyDownloadManager.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/QuestNames.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/player/MovementController.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/stations/UIStationComponent.hpp"

namespace game::hud {

using core::PositionType;

MapButton::MapButton() : HudButton("Map") {
  engine::Bound<core::OpenStation>().Listen(this, &MapButton::OnOpenStation);
  engine::Bound<map::RemoteDoveFree>().Listen(this, &MapButton::OnRemoteDoveFree);
  engine::Bound<core::BunkerStart>().Listen(this, &MapButton::OnBunker);
}

void MapButton::Refresh() {
  const bool isHome = IsWayHome(), isMap = IsMapThere();
  const bool isHeld = _situation.Place() == PositionType::EnemyAnchor && !_isRemoteDoveFree;
  _view->Show(!_situation.IsBuilding());
  _view->Block(core::SaveSwitches::SandboxEnabled || _inBunker || isHeld || !(isHome || isMap));
  _view->SetLook(isHome ? 1 : !isMap ? 2 : _downloads.IsWaiting() ? 3 : 0);
}

void MapButton::Refuse() {
  if (_situation.IsSwimming() || core::SaveSwitches::SandboxEnabled) return HudButton::Refuse();
  _alertsShow.Fire(_inBunker                                         ? "NotInBunker"
                   : _situation.Place() == PositionType::EnemyAnchor ? "NotAsGuest"
                   : _movement.IsOnIsland()                          ? "LessonFirst"
                                                                     : "NoRadar");
}

void MapButton::Press() {
  if (RefuseIfAttacked()) return;
  if (IsWayHome()) return GoHome();  // also during lessons, since some go on at home
  if (RefuseIf(_quests.IsTooEarlyToSail(), "LessonFirst")) return;
  if (_situation.Place() == PositionType::EnemyAnchor && _isRemoteDoveFree) {
    _remoteDove.AskToLeave();
    return SetFlashing(false);
  }
  if (IsMapThere()) OpenMap();
}

void MapButton::GoHome() {
  if (_inBunker) return;
  _goHome.Fire();
  SetFlashing(false);
}

void MapButton::OpenMap() {
  _disableFishing.Fire();
  _alertsHide.Fire(core::AlertTypes::First);
  _openMap.Fire(bundles::StartLoadingCondition::GoOnIsland);
  const glm::vec3 place = _movement.GetPosition();
  if (place.y <= 0) _movement.SetPosition(place + glm::vec3(0, 1, 0));
}

bool MapButton::IsWayHome() const {
  if (!_movement.IsOnIsland() || _situation.IsPaused() || _situation.Place() == PositionType::EnemyAnchor)
    return false;
  return !_quests.IsActualQuest("IslandDrop"_quest) || _position.PlayerPosition().Kelvar.Point.Id != 1;
}

bool MapButton::IsMapThere() const {
  return _situation.Place() == PositionType::EnemyAnchor ||
         (!_movement.IsSwimOrJumpFromSwim() && !_movement.IsOnIsland() &&
          !core::SaveSwitches::SandboxEnabled && _dove.IsItemAlreadyBuild("Radar"));
}

void MapButton::OnOpenStation(stations::UIStationComponent& station) {
  if (!_situation.IsBuilding() && !_situation.IsSwimming() && station.Station == "Radar") Press();
}

}  // namespace game::hud
