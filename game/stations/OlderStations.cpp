#include "game/stations/OlderStations.hpp"

#include <algorithm>

namespace game::stations {
namespace {

constexpr int kPlaces = 4;
constexpr int kOpen = 1, kFilled = 2;     // states in older saves
constexpr int kEmpty = 1, kFinished = 3;  // states that are saved now

}  // namespace

std::vector<std::int64_t> ConverterFromStationUpgradableToSequence::TakeStates(const std::string& uid) {
  std::vector<std::int64_t> states;
  for (int place = 0; place < kPlaces; ++place) {
    const std::string end = std::to_string(place) + uid;
    if (const auto state = _factory.TakeEntry("Cell" + end)) states.push_back(state->Value);
    for (const char* const key : {"Timestamp", "Duration"}) _factory.TakeEntry(key + end);
  }
  if (!states.empty()) _factory.TakeEntry("Recipie" + uid);
  return states;
}

std::vector<core::Ingredient> ConverterFromStationUpgradableToSequence::Convert(const Station& type,
                                                                                const std::string& uid) {
  if (type.Kind != StationKind::Sequence) return {};
  const std::vector<std::int64_t> states = TakeStates(uid);
  const auto storage = states.empty() ? nullptr : _factory.GetSavedContainer("Output" + uid);
  std::vector<std::string> recipes;
  std::vector<core::Ingredient> left;
  const int length = storage ? storage->Length() : 0;
  for (int turn = 1; turn <= length; ++turn) {
    const int place = turn % length;  // cell 0 comes last, for the main place
    items::Cell& cell = *storage->Cells()[place];
    if (!cell.Thing()) continue;
    const auto recipe = std::ranges::find_if(
        type.Recipes, [&](const StationRecipe& each) { return each.Product()->Item == cell.Thing(); });
    const bool isProduct = place < static_cast<int>(states.size()) && states[place] >= kFilled;
    if (isProduct && recipe != type.Recipes.end())
      recipes.push_back(recipe->Uid);
    else
      left.push_back({{cell.Thing()->GetUid()}, cell.Thing(), cell.Quantity()});
    cell.Reset();
  }

  // The main place is filled last, because something new can only begin while it is free.
  const auto open = std::ranges::count_if(states, [](std::int64_t state) { return state >= kOpen; });
  auto fill = [&, next = size_t{0}](const std::string& state, const std::string& recipe) mutable {
    const bool isFilled = next < recipes.size();
    _factory.Entry(state + uid, {state, 0})->Value = isFilled ? kFinished : kEmpty;
    if (isFilled) _factory.StringEntry(recipe + uid, {recipe, ""})->Value = recipes[next++];
  };
  for (int place = 0; place < open - 1; ++place)
    fill("Status" + std::to_string(place), "Recipe" + std::to_string(place));
  if (open > 0) fill("MainStatus", "MainRecipe");
  return left;
}

}  // namespace game::stations
