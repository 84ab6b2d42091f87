#include "game/stations/Production.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"

namespace game::stations {
namespace {

using Entry = StationInstance::Entry;

core::Ticks LengthAt(const StationInstance& station, const StationRecipe& recipe) {
  return core::BaseTimeProvider::GetTicks(double{station.GetDuration(recipe)});
}

/// Each place works by itself. Its product lies in the output cell of the same index.
class SideBySide : public Production {
 public:
  explicit SideBySide(StationInstance& station)
      : _station(station),
        _states(station.FindAll("Cell")),
        _starts(station.FindAll("Timestamp")),
        _lengths(station.FindAll("Duration")),
        _next(station.Find("Recipie")) {
    const bool isWhole = _states.size() == kPlaces && _starts.size() == kPlaces &&
                         _lengths.size() == kPlaces && _next && station.StorageOutput &&
                         station.StorageOutput->Length() >= kPlaces;
    if (!isWhole) throw std::logic_error("stations.tsv: " + station.Name() + " needs four places");
  }

  CellState State(int place) const override { return static_cast<CellState>(_states[place]->Value); }
  core::Ingredient Product(int place) const override {
    const items::Cell& cell = Output(place);
    if (!cell.Thing()) return {};
    return {{cell.Thing()->GetUid()}, cell.Thing(), cell.Quantity(), cell.Durability()};
  }
  core::Ticks StartTime(int place) const override { return _starts[place]->Value; }
  core::Ticks Remaining(int place) const override {
    return _starts[place]->Value + _lengths[place]->Value - engine::clock::Local();
  }

  void Open(int place) override { Set(place, CellState::Empty); }

  void Start(const StationRecipe& recipe) override {
    const int place = Find(CellState::Empty);
    if (place < 0) throw std::logic_error("no place is free");
    Output(place).Set(recipe.Product()->Item, recipe.Product()->Amount);
    _starts[place]->Value = engine::clock::Local();
    _lengths[place]->Value = LengthAt(*_station, recipe);
    Set(place, CellState::Producing);
  }

  void SpeedUp(int place, core::Ticks by) override {
    _lengths[place]->Value -= by;
    Advance();
  }

  void Clear(int place) override {
    Output(place).Reset();
    _lengths[place]->Value = 0;
    Set(place, CellState::Empty);
  }

  bool Advance() override {
    bool isChanged = false;
    for (int place = 0; place < kPlaces; ++place) {
      core::ClampToNow(_starts[place]->Value);
      if (State(place) < CellState::Disabled || State(place) > CellState::Ready) Set(place, CellState::Ready);
      const bool isUsed = State(place) == CellState::Producing || State(place) == CellState::Ready;
      if (isUsed && Output(place).IsEmpty()) {
        Clear(place);
      } else if (State(place) == CellState::Producing && Remaining(place) <= 0) {
        _lengths[place]->Value = 0;
        Set(place, CellState::Ready);
      } else {
        continue;
      }
      isChanged = true;
    }
    return isChanged;
  }

 private:
  items::Cell& Output(int place) const { return *_station->StorageOutput->Cells()[place]; }

  void Set(int place, CellState state) {
    _states[place]->Value = static_cast<int>(state);
    // Markers show the first place that is ready, else the one that will be ready next.
    int next = Find(CellState::Ready);
    for (int each = 0; each < kPlaces && Find(CellState::Ready) < 0; ++each)
      if (State(each) == CellState::Producing && (next < 0 || Remaining(each) < Remaining(next))) next = each;
    _next->Value = next;
  }

  engine::Ref<StationInstance> _station;
  std::vector<Entry> _states, _starts, _lengths;
  Entry _next;
};

/// Makes one thing at a time, in place 0. The other places hold what waits for its turn, then what is ready.
class OneByOne : public Production {
 public:
  explicit OneByOne(StationInstance& station)
      : _station(station), _states(station.FindAll("Status")), _start(station.Find("Timestamp")) {
    for (const StationInstance::TextEntry& entry : station.StringData)
      if (engine::Contains(entry->Key, "Recipe")) _recipes.push_back(entry);
    if (_states.size() != kPlaces || _recipes.size() < kPlaces || !_start)
      throw std::logic_error("stations.tsv: " + station.Name() + " needs four places");
    if (Stored(0) == Saved::Locked) Set(0, Saved::Empty);
  }

  CellState State(int place) const override {
    switch (Stored(place)) {
      case Saved::Locked:
        return CellState::Locked;
      case Saved::Waiting:
        return place == 0 ? CellState::Producing : CellState::Queued;
      case Saved::Ready:
        return CellState::Ready;
      default:
        return CellState::Empty;
    }
  }
  core::Ingredient Product(int place) const override {
    const StationRecipe* const recipe = Stored(place) >= Saved::Waiting ? Recipe(place) : nullptr;
    return recipe ? *recipe->Product() : core::Ingredient{};
  }
  core::Ticks StartTime(int) const override { return _start->Value; }
  core::Ticks Remaining(int place) const override {
    const StationRecipe* const recipe = Recipe(place);
    if (!recipe) return 0;
    const core::Ticks length = LengthAt(*_station, *recipe);
    return place == 0 ? _start->Value + length - engine::clock::Local() : length;
  }

  void Open(int place) override {
    Set(place, Saved::Empty);
    MoveOn();
  }

  void Start(const StationRecipe& recipe) override {
    const int place = Find(CellState::Empty);
    if (place < 0) throw std::logic_error("no place is free");
    _recipes[place]->Value = recipe.Uid;
    Set(place, Saved::Waiting);
    if (place == 0) _start->Value = engine::clock::Local();
    Sort();
  }

  void SpeedUp(int, core::Ticks by) override {
    // Ends the current product now and not in the past, because the next one begins when this one ends.
    _start->Value =
        Remaining(0) <= by ? engine::clock::Local() - LengthAt(*_station, *Recipe(0)) : _start->Value - by;
    Advance();
  }

  void Clear(int place) override {
    Set(place, Saved::Empty);
    _recipes[place]->Value.clear();
    MoveOn();
  }

  bool Advance() override {
    bool isChanged = false;
    core::ClampToNow(_start->Value);
    for (int place = 0; place < kPlaces; ++place) {
      if (Stored(place) < Saved::Locked || Stored(place) > Saved::Ready) Set(place, Saved::Ready);
      if (Stored(place) < Saved::Waiting || Recipe(place)) continue;
      engine::LogError(_station->Name() + " no longer makes " + _recipes[place]->Value);
      Set(place, Saved::Empty);
      _recipes[place]->Value.clear();
      if (place == 0) _start->Value = engine::clock::Local();  // for the next product
      isChanged = true;
    }
    if (isChanged) MoveOn();  // after the last unknown recipe has gone
    while (Stored(0) == Saved::Waiting && Remaining(0) <= 0) {
      _start->Value += LengthAt(*_station, *Recipe(0));  // the next one began when this one ended
      Set(0, Saved::Ready);
      MoveOn();
      isChanged = true;
    }
    return isChanged;
  }

 private:
  enum class Saved { Locked, Empty, Waiting, Ready };

  Saved Stored(int place) const { return static_cast<Saved>(_states[place]->Value); }
  void Set(int place, Saved state) { _states[place]->Value = static_cast<int>(state); }
  const StationRecipe* Recipe(int place) const {
    for (const StationRecipe& recipe : _station->Type->Recipes)
      if (recipe.Uid == _recipes[place]->Value) return &recipe;
    return nullptr;
  }

  /// Keeps place 0 for what is being made. If nothing is, the next product in the queue goes there. Without a
  /// queue, a ready product leaves place 0, if another place is free.
  void MoveOn() {
    if (Stored(0) != Saved::Waiting) {
      const int queued = Find(CellState::Queued);
      int free = -1;
      for (int place = 1; place < kPlaces && free < 0; ++place)
        if (Stored(place) == Saved::Empty) free = place;
      const int other = queued >= 0 ? queued : Stored(0) == Saved::Ready ? free : -1;
      if (other >= 0) Swap(0, other);
    }
    Sort();
  }

  /// Sorts the places after the first: those that wait for their turn, those that are ready, then all others.
  void Sort() {
    const auto rank = [this](int place) {
      return Stored(place) == Saved::Waiting ? 0 : Stored(place) == Saved::Ready ? 1 : 2;
    };
    for (int place = 2; place < kPlaces; ++place)
      for (int at = place; at > 1 && Stored(at) != Saved::Locked && rank(at) < rank(at - 1); --at)
        Swap(at, at - 1);
  }
  void Swap(int one, int other) {
    std::swap(_states[one]->Value, _states[other]->Value);
    std::swap(_recipes[one]->Value, _recipes[other]->Value);
  }

  engine::Ref<StationInstance> _station;
  std::vector<Entry> _states;
  std::vector<StationInstance::TextEntry> _recipes;
  Entry _start;
};

}  // namespace

void Production::SpeedUpAll() {
  for (int place = Find(CellState::Producing); place >= 0; place = Find(CellState::Producing))
    SpeedUp(place, Remaining(place));
}

int Production::Find(CellState state) const {
  for (int place = 0; place < kPlaces; ++place)
    if (State(place) == state) return place;
  return -1;
}

int Production::Count(CellState state) const {
  int count = 0;
  for (int place = 0; place < kPlaces; ++place) count += State(place) == state;
  return count;
}

bool Production::Has(const std::string& thing, bool isReady) const {
  for (int place = 0; place < kPlaces; ++place)
    if (Product(place).Thing.Is(thing) && (!isReady || State(place) == CellState::Ready)) return true;
  return false;
}

std::unique_ptr<Production> ProductionOf(StationInstance& station) {
  if (station.Kind() == StationKind::StationUpgradable || station.Kind() == StationKind::Grower ||
      station.Kind() == StationKind::StationBonfire)
    return std::make_unique<SideBySide>(station);
  if (station.Kind() == StationKind::Sequence) return std::make_unique<OneByOne>(station);
  return nullptr;
}

}  // namespace game::stations
