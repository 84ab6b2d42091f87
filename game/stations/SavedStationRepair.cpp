#include "game/stations/SavedStationRepair.hpp"

#include <algorithm>

#include "game/stations/CatcherManager.hpp"
#include "game/stations/Production.hpp"

namespace game::stations {
namespace {

using core::BaseTimeProvider;

constexpr auto kDisabled = static_cast<std::int64_t>(CellState::Disabled),
               kLocked = static_cast<std::int64_t>(CellState::Locked),
               kEmpty = static_cast<std::int64_t>(CellState::Empty),
               kProducing = static_cast<std::int64_t>(CellState::Producing),
               kReady = static_cast<std::int64_t>(CellState::Ready);

/// Raises places that were locked or missing in an older save to what they are in a new station.
void OpenPlaces(const Station& type, const std::vector<StationInstance::Entry>& data) {
  for (size_t index = 0; index < data.size() && index < type.Entries.size(); ++index) {
    const save::LongEntry& usual = type.Entries[index];
    if (usual.Key.starts_with("Cell") && data[index]->Value <= kLocked)
      data[index]->Value = std::max(data[index]->Value, usual.Value);
  }
}

class PlaceRepair {
 public:
  explicit PlaceRepair(StationInstance& station)
      : _station(station),
        _cells(station.FindAll("Cell")),
        _starts(station.FindAll("Timestamp")),
        _lengths(station.FindAll("Duration")) {}

  std::vector<core::Ingredient> RepairAll() {
    const size_t places = std::min({_cells.size(), _starts.size(), _lengths.size()});
    if (places > 0 && _cells.front()->Value == kLocked) {  // a new station, whose first place has to be open
      _cells.front()->Value = kEmpty;
      if (const auto next = _station.Find("Recipie")) next->Value = -1;
    }
    for (size_t place = 0; place < places; ++place) RepairPlace(place);
    return std::move(_left);
  }

 private:
  void RepairPlace(size_t place) {
    std::int64_t& state = _cells[place]->Value;
    const bool exists = place < static_cast<size_t>(_station.Type->Slots);
    items::Cell* const cell = CellOf(place);
    const bool isFilled = cell && cell->Thing();
    const StationRecipe* const recipe = isFilled ? _station.GetRecipeOf(cell->Thing()->Uid) : nullptr;
    if (isFilled && (!recipe || !exists)) {
      _left.push_back({cell->Thing()->Uid, cell->Thing(), cell->Quantity(), cell->Durability()});
      cell->Reset();
    }
    if (!exists) return Set(place, kDisabled);
    if (!recipe) return Set(place, state == kLocked || state == kDisabled ? state : kEmpty);
    if (state != kProducing) return Set(place, kReady);
    const core::Ticks longest =
        BaseTimeProvider::GetTicks(std::int64_t(std::max(recipe->BaseDuration, recipe->Duration())));
    core::ClampToNow(_starts[place]->Value);
    _lengths[place]->Value = std::clamp<core::Ticks>(_lengths[place]->Value, 0, longest);
  }

  /// Sets a state in which nothing is being made.
  void Set(size_t place, std::int64_t state) {
    _cells[place]->Value = state;
    _starts[place]->Value = _lengths[place]->Value = 0;
  }

  items::Cell* CellOf(size_t place) const {
    const auto& output = _station.StorageOutput;
    return output && place < output->Cells().size() ? output->Cells()[place].get() : nullptr;
  }

  StationInstance& _station;
  const std::vector<StationInstance::Entry> _cells, _starts, _lengths;
  std::vector<core::Ingredient> _left;
};

/// Limits the time of each catch to that of the longest recipe, and lets the first one begin no later than
/// now.
void RepairCatcher(StationInstance& station) {
  const std::vector<StationInstance::Entry> starts = station.FindAll("Timestamp"),
                                            lengths = station.FindAll("Duration");
  int longest = 0;
  for (const StationRecipe& recipe : station.Type->Recipes) longest = std::max(longest, recipe.BaseDuration);
  for (const StationInstance::Entry& length : lengths)
    length->Value =
        std::clamp<core::Ticks>(length->Value, 0, BaseTimeProvider::GetTicks(std::int64_t(longest)));
  ClampStartsToNow(starts);
}

/// Lets the wait for the prize begin now, unless it has a valid start.
void RepairLotteryBox(StationInstance& station) {
  const auto start = station.Find("Timestamp");
  const core::Ticks now = engine::clock::Local();
  if (start && (start->Value <= 0 || start->Value > now)) start->Value = now;
}

}  // namespace

std::vector<core::Ingredient> RepairSavedStation(StationInstance& station) {
  OpenPlaces(*station.Type, station.Data);
  if (station.Kind() == StationKind::Catcher) RepairCatcher(station);
  if (station.Kind() == StationKind::LotteryBox) RepairLotteryBox(station);
  if (station.Kind() == StationKind::Sequence) ProductionOf(station)->Advance();
  return station.HasCells() ? PlaceRepair(station).RepairAll() : std::vector<core::Ingredient>();
}

}  // namespace game::stations
