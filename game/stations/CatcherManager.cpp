#include "game/stations/CatcherManager.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/core/Lessons.hpp"
#include "game/hud/StationProgressManager.hpp"

namespace game::stations {
namespace {

constexpr core::Ticks kHalfSecond = engine::clock::kTicksPerSecond / 2;
constexpr auto kFilled = static_cast<std::int64_t>(CellState::Producing);

/// When each place began its catch, and how long that takes.
struct Times {
  explicit Times(const StationInstance& station)
      : starts(station.FindAll("Timestamp")), lengths(station.FindAll("Duration")) {}

  size_t Count(const StationInstance& station) const {
    return std::min({starts.size(), lengths.size(), station.StorageOutput->Cells().size()});
  }
  core::Ticks End(size_t place) const { return starts[place]->Value + lengths[place]->Value; }
  void Set(size_t place, core::Ticks start, core::Ticks length) {
    starts[place]->Value = start;
    lengths[place]->Value = length;
  }

  const std::vector<StationInstance::Entry> starts, lengths;
};

}  // namespace

void ClampStartsToNow(const std::vector<StationInstance::Entry>& starts) {
  core::Ticks first = INT64_MAX;
  for (const StationInstance::Entry& start : starts)
    if (start->Value > 0) first = std::min<core::Ticks>(first, start->Value);
  const core::Ticks ahead = first == INT64_MAX ? 0 : first - engine::clock::Local();
  for (const StationInstance::Entry& start : starts)
    if (ahead > 0 && start->Value > 0) start->Value -= ahead;
}

void CatcherManager::Create(StationInstance& station, engine::Object& object) {
  const auto isKnown = [&](const CatcherInstance& each) { return each.Instance == &station; };
  if (std::ranges::any_of(_instances, isKnown)) return;
  _instances.push_back({&station, object});
  for (const items::CellRef& cell : station.StorageOutput->Cells()) cell->SetBlocked(false);
  CheckUpdateForClear(station);
  FillCells(station, station.Name() == *core::Lessons::TutorialStation);
}

void CatcherManager::Remove(const StationInstance& station) {
  std::erase_if(_instances, [&](const CatcherInstance& each) { return each.Instance == &station; });
}

/// Moves all catches to the mailbox if their states or times can't be right, as in saves of older versions.
void CatcherManager::CheckUpdateForClear(StationInstance& station) {
  const std::vector<StationInstance::Entry> states = station.FindAll("Cell");
  const Times times(station);
  bool isRight = std::ranges::all_of(states, [](const auto& state) { return state->Value >= kFilled; });
  for (size_t later = 1; later < times.Count(station); ++later)
    for (size_t place = 0; place < later; ++place)
      if (times.starts[later]->Value > 0 && times.starts[later]->Value + kHalfSecond < times.End(place))
        isRight = false;
  if (isRight) return;
  for (const items::CellRef& cell : station.StorageOutput->Cells()) {
    if (cell->Thing()) _mail.PutMessage({cell->Thing()->GetUid(), cell->Quantity()});
    cell->Reset();
  }
}

const StationRecipe* CatcherManager::GetRandomRecipe(const std::vector<StationRecipe>& recipes) {
  int sum = 0;
  for (const StationRecipe& recipe : recipes) sum += recipe.CatcherProbability;
  int drawn = engine::Chance().Int(0, sum);
  for (const StationRecipe& recipe : recipes) {
    drawn -= recipe.CatcherProbability;
    if (drawn < 0) return &recipe;
  }
  return nullptr;
}

/// Closes the gaps between the catches. They keep their order and their times, so new ones come last.
void CatcherManager::ShiftItemsInCellsToFirstPosition(StationInstance& station) {
  const auto& cells = station.StorageOutput->Cells();
  Times times(station);
  size_t next = 0;
  for (size_t place = 0; place < times.Count(station); ++place) {
    if (!cells[place]->Thing()) continue;
    if (next != place) {
      cells[next]->CopyFrom(*cells[place]);
      times.Set(next, times.starts[place]->Value, times.lengths[place]->Value);
      cells[place]->Reset();
      times.Set(place, 0, 0);
    }
    ++next;
  }
}

void CatcherManager::FillCells(StationInstance& station, bool isLesson) {
  ShiftItemsInCellsToFirstPosition(station);
  const auto& cells = station.StorageOutput->Cells();
  Times times(station);
  ClampStartsToNow(times.starts);
  core::Ticks end = engine::clock::Local();
  for (size_t place = 0; place < times.Count(station); ++place)
    if (cells[place]->Thing()) end = std::max(end, times.End(place));
  for (size_t place = 0; place < times.Count(station); ++place) {
    if (cells[place]->Thing()) continue;
    const StationRecipe* recipe = GetRandomRecipe(station.Type->Recipes);
    if (!recipe) return engine::LogError("Ошибка. Хотя бы 1 рецепт должен быть в станции Catcher");
    if (isLesson) recipe = &station.Type->Recipes.front();
    const core::Ticks length =
        isLesson ? kHalfSecond : core::BaseTimeProvider::GetTicks(std::int64_t(recipe->Duration()));
    const core::Ingredient& caught = *recipe->Product();
    cells[place]->Set(caught.Item, caught.Amount, caught.Durability);
    times.Set(place, end, length);
    if (!isLesson) end += length;
  }
  for (const StationInstance::Entry& state : station.FindAll("Cell")) state->Value = kFilled;
}

void CatcherManager::ClickMarker(const std::string& uid) {
  const auto known =
      std::ranges::find_if(_instances, [&](const auto& each) { return each.Instance->Uid == uid; });
  if (known == _instances.end()) return;
  StationInstance& station = *known->Instance;
  const Times times(station);
  ClampStartsToNow(times.starts);
  std::vector<items::CellRef> ready;
  for (size_t place = 0; place < times.Count(station); ++place)
    if (const items::CellRef& cell = station.StorageOutput->Cells()[place];
        cell->Thing() && engine::clock::Local() >= times.End(place))
      ready.push_back(cell);
  if (ready.empty()) return _alertsShow.Fire("NoReadyCatcher");
  _addItem.Fire({.Items = items::ItemsForAdd(ready),
                 .OnPlaced = [&](const items::ItemsForAdd& placed) { OnPlaced(station, ready, placed); },
                 .Placement = "Station." + station.Name()});
  FillCells(station, false);  // only a lesson's first catch is quick
  if (!known->Go) return;
  _progress.Delete(*known->Go);
  _progress.AddStation(*known->Go, station.Data, station.StorageOutput->Cells());
}

/// Takes out of the net what the player has received. The rest stays.
void CatcherManager::OnPlaced(StationInstance& station, const std::vector<items::CellRef>& ready,
                              const items::ItemsForAdd& placed) {
  core::AudioPlayer::PlayInScene(core::SoundType::Move);
  for (const items::ItemForAdd& item : placed.Items) {
    int taken = item.Quantity;
    for (const items::CellRef& cell : ready) {
      if (taken == 0 || !cell->Contains(item.Uid)) continue;
      const int here = std::min(taken, cell->Quantity());
      taken -= here;
      cell->Remove(here);
      if (!cell->Thing()) _statisticsInc.Fire(station.Name() + ".Take." + item.Uid);
    }
  }
}

}  // namespace game::stations
