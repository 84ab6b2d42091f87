#include "game/map/PlayerPositionManager.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "game/core/SettingsPrefs.hpp"

namespace game::map {

PlayerPositionManager::PlayerPositionManager()
    : _saveKey(core::SettingsPrefs::GetKey("PlayerPositionManager")),
      _state(core::kPlayerPosition.Own()),
      _point(core::kPlayerMapPoint.Own()) {
  engine::Bound<PathCreated>().Listen(this, &PlayerPositionManager::OnPathCreated);
  engine::Bound<PathDone>().Listen(this, &PlayerPositionManager::OnPathDone);
}

const core::PlayerPosition& PlayerPositionManager::PlayerPosition() {
  if (!_position) Load();
  return *_position;
}

bool PlayerPositionManager::IsAshore(int island) {
  return GetState() == core::PositionType::Island && _position->Kelvar.Point.Id == island && !IsInBoat();
}

void PlayerPositionManager::Load() {
  _position = core::PlayerPosition::First();
  if (core::SaveSwitches::SandboxEnabled) return;
  const auto stored = _dataService.GetObject<core::PlayerPosition>(_saveKey);
  if (stored) _position->Kelvar = stored->Kelvar;
  const bool isAfloat = stored && stored->Dove.Point.Type == core::MapPointType::PlayerAnchor;
  if (isAfloat && _islandsSystem.Find(stored->Dove.Point)) _position->Dove = stored->Dove;
  if (!_islandsSystem.Find(_position->Kelvar.Point)) {
    engine::LogError(engine::Format("the map has no {0} {1} any more, so the player is at home",
                                    std::string(engine::NameOf(_position->Kelvar.Point.Type)),
                                    _position->Kelvar.Point.Id));
    _position->Kelvar = _position->Dove;
  }
  InBunker = _dataService.GetBool(_saveKey + ".bunker");
  Save();
  InitMap();
}

void PlayerPositionManager::Save() {
  if (!_position) return Load();
  if (core::SaveSwitches::SandboxEnabled) return;
  _point->SetValue(_position->Kelvar.Point);
  _state->SetValue(_position->State());
  _dataService.SetObject(_saveKey, *_position);
  _dataService.SetBool(_saveKey + ".bunker", InBunker);
  _dataService.SetBool(kBoatKey, _isInBoat);
  _dataService.Save(false);
}

void PlayerPositionManager::Clear() {
  _position = core::PlayerPosition::First();
  Save();
}

void PlayerPositionManager::Set(PathOwner owner, const core::MovableMapThing& place, bool isInBoat) {
  PlayerPosition();
  InBunker = false;
  _isInBoat = isInBoat;
  _position->Kelvar = place;
  if (owner == PathOwner::PlayerDove) _position->Dove = place;
  Save();
  InitMap();
}

void PlayerPositionManager::StandToAnchor(int anchor) {
  Set(PathOwner::PlayerDove, {{core::MapPointType::PlayerAnchor, anchor}, false});
}

void PlayerPositionManager::MoveToIsland(const core::Index& island) {
  Set(PathOwner::Player, {{core::MapPointType::Island, island.Island}, true});
}

void PlayerPositionManager::VisitIsland(const core::Index& island) {
  Set(PathOwner::Player, {{core::MapPointType::Island, island.Island}, false});
}

void PlayerPositionManager::VisitRemoteDove(int enemyAnchor) {
  Set(PathOwner::Player, {{core::MapPointType::EnemyAnchor, enemyAnchor}, false});
}

void PlayerPositionManager::BackToDove() { Set(PathOwner::Player, PlayerPosition().Dove); }

void PlayerPositionManager::SetInBunker(bool inBunker) {
  InBunker = inBunker;
  Save();
}

}  // namespace game::map
