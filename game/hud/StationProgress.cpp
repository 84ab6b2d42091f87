#include "game/hud/StationProgress.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "game/stations/StationInstance.hpp"

namespace game::hud {

bool BaseCellProgress::Actualize(core::Ticks now) {
  IsProduce = now < End;
  if (!IsProduce) {
    Progress = 1;
    return true;
  }
  if (now < Start) {
    Progress = 0;
    return false;
  }
  const core::Ticks left = End - now;
  const auto seconds = static_cast<int>(core::BaseTimeProvider::GetSecond(left));
  Minutes = seconds / 60;
  Second = seconds % 60;
  Progress = 1 - static_cast<float>(static_cast<double>(left) / static_cast<double>(End - Start));
  return false;
}

std::string CellProgress::Icon() const {
  const items::Item* const item = Cell ? Cell->Thing() : nullptr;
  return item ? item->Icon : "";
}

bool CellProgress::IsBefore(const CellProgress& other) const {
  const auto rank = [](const CellProgress& cell) { return cell.IsEmpty ? 2 : cell.IsProduce ? 0 : 1; };
  if (rank(*this) != rank(other)) return rank(*this) < rank(other);
  return IsProduce && !IsEmpty && End < other.End;
}

/// Lets work that would begin in the future begin now, as stations do after the clock was set back.
void StationProgress::ClampToNow(core::Ticks now) {
  core::Ticks first = INT64_MAX;
  for (const CellProgress& cell : Cells)
    if (!cell.IsEmpty) first = std::min(first, cell.Start);
  Main.Advance(Main.Start - now);
  for (CellProgress& cell : Cells) cell.Advance((IsInTurn ? first : cell.Start) - now);
}

void StationProgress::Actualize(core::Ticks now) {
  ClampToNow(now);
  Main.Actualize(now);
  if (IsInit && (IsEmpty || !IsTimerActive)) return;
  IsTimerActive = false;
  for (CellProgress& cell : Cells) {
    if (cell.IsEmpty) continue;
    const bool wasProducing = cell.IsProduce;
    const bool isFinished = cell.Actualize(now);
    if (isFinished && (wasProducing || !IsInit)) IsNeedSort = true;
    if (!isFinished) IsTimerActive = true;
  }
  IsInit = true;
}

void AbstractDataSourceForStationProgress::AddStation(engine::Object& go,
                                                      stations::StationInstance& station) {
  _instances[go.Id()] = {station};
}

bool AbstractDataSourceForStationProgress::IsNeedUpdate(const engine::Object& go) {
  const auto known = _instances.find(go.Id());
  const core::Ticks now = engine::clock::Steady();
  if (known == _instances.end() || now - known->second.lastUpdate < engine::clock::kTicksPerSecond)
    return false;
  known->second.lastUpdate = now;
  return true;
}

stations::StationInstance* AbstractDataSourceForStationProgress::InstanceOf(const engine::Object& go) const {
  const auto known = _instances.find(go.Id());
  return known == _instances.end() ? nullptr : known->second.station;
}

}  // namespace game::hud
