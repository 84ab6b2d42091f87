#include "game/hud/StationProgressManager.hpp"

#include <algorithm>

#include "game/hud/StationMarker.hpp"
#include "game/stations/UIStationComponent.hpp"

namespace game::hud {
namespace {

std::shared_ptr<save::LongEntry> FirstOf(const StationProgressManager::Entries& entries,
                                         std::string_view key) {
  const auto found =
      std::ranges::find_if(entries, [&](const auto& entry) { return entry->Key.starts_with(key); });
  return found == entries.end() ? nullptr : *found;
}

/// Beginning and length of what is made in one place, as the entries tell.
struct PreProgress {
  std::int64_t Cell = 0;
  core::Ticks Start = 0, Duration = 0;

  void Read(const save::LongEntry& entry) {
    if (entry.Key.starts_with("Cell")) Cell = entry.Value;
    if (entry.Key.starts_with("Timestamp")) Start = entry.Value;
    if (entry.Key.starts_with("Duration")) Duration = entry.Value;
  }
};

StationProgress ReadProgress(const StationProgressManager::Entries& entries,
                             const std::vector<items::CellRef>& cells) {
  constexpr int kFirstFilled = 2;  // below that a place is locked or empty
  PreProgress main;
  std::vector<PreProgress> places;
  for (const auto& entry : entries) {
    const char last = entry->Key.empty() ? ' ' : entry->Key.back();
    if (last < '0' || last > '9') {
      main.Read(*entry);
      continue;
    }
    const size_t place = last - '0';
    if (places.size() <= place) places.resize(place + 1);
    places[place].Read(*entry);
  }

  StationProgress progress;
  progress.IsNeedSort = true;
  progress.Main.Init(main.Start, main.Duration);
  for (size_t i = 0; i < places.size(); ++i) {
    CellProgress& cell = progress.Cells.emplace_back();
    if (i < cells.size()) cell.Cell = cells[i];
    if (places[i].Cell < kFirstFilled) continue;
    cell.IsEmpty = progress.IsEmpty = false;
    cell.Init(places[i].Start, places[i].Duration);
  }
  return progress;
}

}  // namespace

StationProgressManager::Known& StationProgressManager::At(engine::Object& root) {
  Known& known = _known[root.Id()];
  known.root = root;
  return known;
}

void StationProgressManager::AddStation(engine::Object& root, const Entries& entries,
                                        const std::vector<items::CellRef>& cells) {
  Known& known = At(root);
  if (known.progress || known.longEntry) return;
  known.entries = entries;
  known.cells = cells;
  Build(known);
}

void StationProgressManager::AddUpdateDataStation(engine::Object& go, IDataSourceForStationProgress& source) {
  Known& known = At(go);
  if (!known.source) known.source = &source;
}

void StationProgressManager::AddDrop(engine::Object& root, const std::string& uid) {
  Known& known = At(root);
  if (known.drop.empty()) known.drop = uid;
}

void StationProgressManager::Build(Known& known) const {
  known.progress.reset();
  known.longEntry.reset();
  const auto* const component = known.root ? known.root->Find<stations::UIStationComponent>() : nullptr;
  const stations::Station* const station = component ? _stations.Find(component->Station) : nullptr;
  if (!station || known.entries.empty()) return;
  const bool isCollector = station->Kind == stations::StationKind::Collector;
  if (isCollector || station->Kind == stations::StationKind::Grower) {
    const DataFromLongEntry data{FirstOf(known.entries, "Timestamp"), FirstOf(known.entries, "Duration"),
                                 FirstOf(known.entries, "Recipie")};
    if (data.Timestamp && data.Duration) known.longEntry = data;
  }
  if (isCollector) return;
  known.progress = ReadProgress(known.entries, known.cells);
  known.progress->IsInTurn = station->Kind == stations::StationKind::Catcher;
}

void StationProgressManager::UpdateProgress() {
  for (auto& [id, known] : _known) Build(known);
}

const StationProgress* StationProgressManager::GetProgress(const engine::Object& root) {
  const auto found = _known.find(root.Id());
  if (found == _known.end() || !found->second.progress) return nullptr;
  found->second.progress->Actualize(_timestamp.Timestamp());
  return &*found->second.progress;
}

bool StationProgressManager::SetDataToMarker(engine::Object& root, StationMarker* marker) {
  const auto found = _known.find(root.Id());
  if (!marker || found == _known.end()) return false;
  Known& known = found->second;
  if (known.progress) {
    known.progress->Actualize(_timestamp.Timestamp());
    if (marker->SetData(*known.progress)) known.progress->IsNeedSort = false;
    return !known.progress->IsEmpty;
  }
  if (known.longEntry) {
    marker->SetData(*known.longEntry);
    return false;
  }
  if (!known.drop.empty()) {
    const int left = _timeDrops.GetRemainingTime(known.drop), whole = _timeDrops.GetDuration(known.drop);
    marker->SetData(left, whole > 0 ? 1 - static_cast<float>(left) / static_cast<float>(whole) : 1);
  }
  if (!known.source || !known.source->IsNeedUpdate(root)) return false;
  std::optional<StationProgress> progress = known.source->GetProgress(root);
  if (progress) marker->SetData(*progress);
  return progress && !progress->IsEmpty;
}

float StationProgressManager::GetGrowProgress(const engine::Object* station) const {
  const auto found = station ? _known.find(station->Id()) : _known.end();
  if (found == _known.end() || !found->second.longEntry) return 0;
  const auto& [start, duration, recipe] = *found->second.longEntry;
  if (!recipe || recipe->Value < 0) return 0;
  BaseCellProgress progress;
  progress.Init(start->Value, duration->Value);
  progress.Advance(start->Value - _timestamp.Timestamp());
  progress.Actualize(_timestamp.Timestamp());
  return progress.Progress;
}

}  // namespace game::hud
