#include "game/map/PathController.hpp"

#include <algorithm>
#include <cmath>

#include "game/core/SaveSwitches.hpp"
#include "game/core/SettingsPrefs.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::map {
namespace {

/// The time after the player's sailing skill has shortened it.
core::Ticks Shorten(core::Ticks ticks) {
  using progression::SkillEffectsManager, progression::SkillEffectType;
  return std::llrint(
      ticks * double{SkillEffectsManager::GetSkillEffectCoefFromDictionary(SkillEffectType::FastSwim)});
}

/// Lets a journey start now if the clock was set back to before its start, so that it doesn't last longer.
void MendClock(PathData& path, core::Ticks now) {
  if (now >= path.StartTime) return;
  const core::Ticks back = path.StartTime - now;
  for (core::Ticks* const time : {&path.StartTime, &path.FinishTime}) *time -= back;
  path.SpeedUpTime = 0;
}

}  // namespace

PathController::PathController() : _saveKey(core::SettingsPrefs::GetKey("PathController")) {
  engine::Bound<CreatePath>().Listen(this, &PathController::OnCreatePath);
  _pathDone.Listen(this, &PathController::OnPathDone);
}

const PathData* PathController::GetPath(PathOwner owner) const {
  const auto found = std::ranges::find(_paths, owner, &Path::Owner);
  return found == _paths.end() ? nullptr : &*found;
}

void PathController::OnCreatePath(PathOwner owner, core::MapPoint start, core::MapPoint end, bool isSpeedUp) {
  if (GetPath(owner)) return;
  PathCalculator way = _pathFinder.FindPath(start, end);
  const core::Ticks now = _time.GetTicks();
  PathData data{.Owner = owner, .Start = start, .End = end, .StartTime = now};
  data.FinishTime = now + Shorten(_energyData.GetTicksForPath(owner, way.GetFullLength(), isSpeedUp));
  if (isSpeedUp) data.SpeedUpTime = now;
  Begin(data, std::move(way));
  _statisticsAdd.Fire("window.OnAcceleration", 1);
}

void PathController::Begin(const PathData& data, PathCalculator way) {
  _map.Paths().Create(data.Owner, way.Points(), data.SpeedUpTime > 0);
  _paths.push_back({data, std::move(way)});
  Save();
  TellPlace(_paths.back(), _time.GetTicks());
  _pathCreated.Fire(data.Owner, data.End);
}

void PathController::TellPlace(const Path& path, core::Ticks now) {
  _updatePath.Fire(path.Owner, path.Way.GetPoint(GetProgress(path, now)), path.FinishTime - now);
}

void PathController::Change(PathOwner owner) {
  const auto path = std::ranges::find(_paths, owner, &Path::Owner);
  if (path == _paths.end() || path->SpeedUpTime) return;
  const core::Ticks now = _time.GetTicks(), left = path->FinishTime - now;
  if (!_energyDistributor.SpendEnergy(_energyData.GetNeedEnergy(left))) return;
  path->SpeedUpTime = now;
  path->FinishTime = now + static_cast<core::Ticks>(double{_energyData.GetUpSpeedKoef()} * left);
  _map.Paths().Change(owner);
  Save();
}

/// The part of the way that is done, from 0 to 1. What was sailed before the hurry counts at the usual speed,
/// so that the boat doesn't jump.
float PathController::GetProgress(const PathData& path, core::Ticks now) const {
  const auto part = [](double gone, double whole) { return whole > 0 ? float(gone / whole) : 1; };
  if (!path.SpeedUpTime) return part(now - path.StartTime, path.FinishTime - path.StartTime);
  const double slow = double{_energyData.Speed} * (path.SpeedUpTime - path.StartTime);
  const auto fast = [&](core::Ticks end) { return double{_energyData.SpeedUp} * (end - path.SpeedUpTime); };
  return part(slow + fast(now), slow + fast(path.FinishTime));
}

void PathController::Step() {
  const core::Ticks now = _time.GetTicks();
  for (Path& path : _paths) MendClock(path, now);
  for (const Path& path : std::vector(_paths))  // `_pathDone` removes a path from the list
    if (now >= path.FinishTime)
      _pathDone.Fire(path.Owner, path.End);
    else
      TellPlace(path, now);
}

void PathController::OnPathDone(PathOwner owner, core::MapPoint) {
  if (!std::erase_if(_paths, [&](const Path& path) { return path.Owner == owner; })) return;
  _map.Paths().Delete(owner);
  Save();
}

void PathController::Load() {
  if (core::SaveSwitches::SandboxEnabled) return;
  const auto stored = _dataService.GetObject<PathDataForSave>(_saveKey);
  const core::Ticks now = _time.GetTicks();
  for (PathData path : stored ? stored->Datas : std::vector<PathData>()) {
    if (_position.PlayerPosition().Kelvar != core::MovableMapThing{path.End, true})
      continue;  // the player has given up this journey
    MendClock(path, now);
    if (path.FinishTime < now)
      _pathDone.Fire(path.Owner, path.End);
    else if (!GetPath(path.Owner))
      Resume(path, now);
  }
  EndLostJourney();
}

/// Goes on with a stored journey, but for no longer than its way takes.
void PathController::Resume(PathData path, core::Ticks now) {
  PathCalculator way = _pathFinder.FindPath(path.Start, path.End);
  const core::Ticks longest = _energyData.GetTicksForPath(path.Owner, way.GetFullLength(), false);
  path.FinishTime = std::min(path.FinishTime, now + longest);
  path.StartTime = std::max(path.StartTime, path.FinishTime - longest);
  Begin(path, std::move(way));
}

/// Lets the player arrive if they are at sea without a path, where they would stay forever.
void PathController::EndLostJourney() {
  const core::PlayerPosition& place = _position.PlayerPosition();
  const PathOwner owner = place.Dove.InMove ? PathOwner::PlayerDove : PathOwner::Player;
  if (place.Kelvar.InMove && !GetPath(owner)) _pathDone.Fire(owner, place.Kelvar.Point);
}

void PathController::Save() {
  PathDataForSave saved;
  saved.Datas.assign(_paths.begin(), _paths.end());
  _dataService.SetObject(_saveKey, saved);
  _dataService.Save(false);
}

}  // namespace game::map
