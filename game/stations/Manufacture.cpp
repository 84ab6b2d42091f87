#include "game/stations/Manufacture.hpp"

#include <algorithm>
#include <climits>
#include <cmath>

#include "game/analytics/AnalyticsManager.hpp"

namespace game::stations {
namespace {

int AmountOf(const core::Ingredient& ingredient) { return std::max(1, ingredient.Amount); }

/// The output cell for each result: one that holds the same item, else an empty one. Without a cell for each
/// result, returns none at all.
std::vector<items::Cell*> FindRoom(const IManufacture::Cells& output, const StationRecipe& recipe) {
  std::vector<items::Cell*> places;
  for (const core::Ingredient& result : recipe.Result) {
    items::Cell* place = nullptr;
    for (const items::CellRef& cell : output)
      if (!place && cell->Contains(result.Thing)) place = cell.get();
    for (const items::CellRef& cell : output)
      if (!place && cell->IsEmpty() && std::ranges::find(places, cell.get()) == places.end())
        place = cell.get();
    if (!place || !result.Item) return {};
    places.push_back(place);
  }
  return places;
}

}  // namespace

Manufacture::Manufacture(std::string name, analytics::AnalyticsManager* analytics, OnCraft onCraft)
    : _name(std::move(name)), _analytics(analytics), _onCraft(std::move(onCraft)) {}

float Manufacture::Percentage() const {
  const int duration = Duration();
  return duration > 0 ? static_cast<float>(Gathered()) / static_cast<float>(duration) : 0;
}

void Manufacture::Reset() {
  if (Progress) Progress->Value = 0;
}

items::Cell* Manufacture::GetInput(const core::Ingredient& needed) const {
  const auto cell =
      std::ranges::find_if(Input, [&](const items::CellRef& each) { return each->Contains(needed.Thing); });
  return cell != Input.end() && (*cell)->Quantity() >= AmountOf(needed) ? cell->get() : nullptr;
}

bool Manufacture::RecipeIsActual() const {
  return Recipe &&
         std::ranges::all_of(Recipe->Consume, [this](const auto& needed) { return GetInput(needed); });
}

int Manufacture::GetStepsByRoom() const {
  if (!Recipe) return 0;
  const std::vector<items::Cell*> places = FindRoom(Output, *Recipe);
  int steps = places.empty() ? 0 : INT_MAX;
  for (size_t index = 0; index < places.size(); ++index) {
    const core::Ingredient& result = Recipe->Result[index];
    steps = std::min(steps, (result.Item->StackSize - places[index]->Quantity()) / AmountOf(result));
  }
  return std::max(steps, 0);
}

int Manufacture::CalculateSteps() const {
  int steps = GetStepsByRoom();
  if (steps < 1 || !RecipeIsActual()) return -1;
  for (const core::Ingredient& needed : Recipe->Consume)
    steps = std::min(steps, GetInput(needed)->Quantity() / AmountOf(needed));
  return steps;
}

void Manufacture::Execute(int seconds) {
  const int steps = CalculateSteps();
  if (steps < 0 || !Progress) return;
  const std::int64_t gathered = Progress->Value + std::max(seconds, 0), runs = gathered / Recipe->Duration();
  Progress->Value = runs < steps ? gathered - runs * Recipe->Duration() : 0;  // no run can use the time left
  if (runs > 0) Produce(static_cast<int>(std::min<std::int64_t>(runs, steps)));
}

void Manufacture::Produce(int runs) {
  for (const core::Ingredient& needed : Recipe->Consume) GetInput(needed)->Remove(runs * AmountOf(needed));
  SetOutput(runs);
}

void Manufacture::SetOutput(int runs) {
  const std::vector<items::Cell*> places = FindRoom(Output, *Recipe);
  engine::EventValues made{{"name", _name}};
  for (size_t index = 0; index < places.size(); ++index) {
    const core::Ingredient& result = Recipe->Result[index];
    const int amount = runs * AmountOf(result);
    const std::string number = std::to_string(index + 1);
    places[index]->Put(*result.Item, amount);
    made.emplace_back("item" + number, result.Thing.Uid);
    made.emplace_back("quantity" + number, std::to_string(amount));
    if (_onCraft) _onCraft(result.Thing.Uid, amount);
  }
  if (_analytics) _analytics->Event("game.craft.item.station", made);
}

int Fabric::CalculateSteps() const {
  int steps = GetStepsByRoom();
  if (steps < 1) return -1;
  for (const core::Ingredient& result : Recipe->Result) steps = std::min(steps, AmountOf(result));
  return steps;
}

}  // namespace game::stations
