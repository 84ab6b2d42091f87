#include "game/stations/Stations.hpp"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

#include "engine/base/Log.hpp"

namespace game::stations {

using progression::SkillEffectsManager;
using progression::SkillEffectType;

int StationRecipe::Duration() const {
  float seconds = static_cast<float>(BaseDuration);
  for (const SkillEffectType skill : Skills)
    seconds *= SkillEffectsManager::GetSkillEffectCoefFromDictionary(skill);
  return std::max(1, static_cast<int>(std::nearbyint(seconds)));
}

bool StationRecipe::CanCreate(const std::vector<items::CellRef>& cells) const {
  return std::all_of(Consume.begin(), Consume.end(), [&](const core::Ingredient& needed) {
    int amount = 0;
    for (const items::CellRef& cell : cells)
      if (cell->Contains(needed.Thing)) amount += cell->Quantity();
    return amount >= std::max(1, needed.Amount);
  });
}

StationRecipe StationRecipe::Clone() const {
  StationRecipe clone = *this;
  clone.BaseDuration = 0;
  return clone;
}

int UpgradeRecipe::TimeCoef() const {
  const float skill = SkillEffectsManager::GetSkillEffectCoefFromDictionary(SkillEffectType::IncUpgrade);
  return static_cast<int>(std::nearbyint(static_cast<float>(Coef) * skill));
}

const Station* Stations::Find(const std::string& uid) const {
  const auto station =
      std::find_if(List.begin(), List.end(), [&](const Station& each) { return each.Uid == uid; });
  return station == List.end() ? nullptr : &*station;
}

std::string Stations::GetStationWithRecipe(const std::string& recipe) const {
  const StationRecipe* found = GetRecipe(recipe);
  return found ? found->Station : "";
}

const StationRecipe* Stations::GetRecipe(const std::string& uid) const {
  for (const Station& station : List)
    for (const StationRecipe& recipe : station.Recipes)
      if (recipe.Uid == uid) return &recipe;
  return nullptr;
}

const StationRecipe* Stations::GetRecipeWithResult(const std::string& item) const {
  for (const Station& station : List)
    for (const StationRecipe& recipe : station.Recipes)
      if (recipe.Product() && recipe.Product()->Thing.Is(item)) return &recipe;
  return nullptr;
}

void Stations::Sort() { std::ranges::stable_sort(List, {}, &Station::Uid); }

namespace {

/// What is needed to craft any item of these kinds.
std::set<std::string> PartsFor(const items::Items& items, const std::vector<items::ThingClass>& kinds) {
  std::set<std::string> parts;
  for (const items::Item& item : items.All()) {
    const bool isAsked = std::find(kinds.begin(), kinds.end(), item.Kind) != kinds.end();
    const items::Recipe* const recipe = isAsked ? items.GetRecipeWithResultItem(item.GetUid()) : nullptr;
    if (!recipe) continue;
    for (const core::Ingredient& part : recipe->Ingredients) parts.insert(part.Thing.Uid);
  }
  return parts;
}

/// Knows which skills shorten a recipe.
class Craftsman {
 public:
  explicit Craftsman(const items::Items& items)
      : _forWeapons(PartsFor(items, {items::ThingClass::Weapon, items::ThingClass::LongrangedWeapon})),
        _forBuildings(PartsFor(items, {items::ThingClass::Build})) {}

  std::vector<SkillEffectType> SkillsFor(const StationRecipe& recipe) const {
    static const std::map<std::string, SkillEffectType> kOfStation = {
        {"EngineerTable", SkillEffectType::Engineer}, {"MedicalTable", SkillEffectType::Medic},
        {"Smithy", SkillEffectType::Smithy},          {"Greenhouse", SkillEffectType::Grow},
        {"CropPlot", SkillEffectType::Grow},
    };
    std::vector<SkillEffectType> skills{SkillEffectType::Earner};
    const items::Item& product = *recipe.Product()->Item;
    if (_forWeapons.count(product.GetUid())) skills.push_back(SkillEffectType::GunMake);
    if (_forBuildings.count(product.GetUid())) skills.push_back(SkillEffectType::ForBuilding);
    if (const auto skill = kOfStation.find(recipe.Station); skill != kOfStation.end())
      skills.push_back(skill->second);
    if (product.Group == items::ThingGroup::Food || product.Group == items::ThingGroup::Meat)
      skills.push_back(SkillEffectType::CookFood);
    return skills;
  }

 private:
  const std::set<std::string> _forWeapons, _forBuildings;
};

/// Gives the rows of the tables to their stations, and logs those that can't work.
class Sorter {
 public:
  Sorter(Stations& stations, const items::Items& items)
      : _stations(stations), _items(items), _craftsman(items) {}

  void Take(StationRecipe& recipe) {
    const std::string row = "station-recipes.tsv: " + recipe.Uid;
    _rows.emplace(recipe.Station, recipe.Uid);
    Station* const station = Owner(recipe.Station, row);
    const bool known = Find(recipe.Consume) && Find(recipe.Result);
    if (!station || !known) return;
    if (recipe.Result.empty()) return Leave(row + " makes nothing");
    if (!_recipes.insert(recipe.Uid).second) return Leave(row + " is there twice");
    if (NeedsItself(recipe)) return Leave(row + " needs itself");
    if (recipe.BaseDuration < 1) recipe.BaseDuration = 1;
    recipe.Skills = _craftsman.SkillsFor(recipe);
    station->Recipes.push_back(recipe);
  }

  void Take(StationUpgrade& upgrade) {
    const std::string row =
        "station-upgrades.tsv: level " + std::to_string(upgrade.Level) + " of " + upgrade.Station;
    Station* const station = Owner(upgrade.Station, row);
    if (!station || !Find(upgrade.Ingredients)) return;
    for (const auto& [recipe, percent] : upgrade.Recipes)  // stations without recipes name themselves
      if (recipe != station->Uid && !_rows.contains({station->Uid, recipe}))
        engine::LogError(row + ": it has no recipe called " + recipe);
    station->Upgrades.push_back(upgrade);
  }

 private:
  static void Leave(const std::string& why) { engine::LogError(why + "; the row is left out"); }

  Station* Owner(const std::string& uid, const std::string& row) {
    for (Station& station : _stations.List)
      if (station.Uid == uid) return &station;
    Leave(row + ": no station is called " + uid);
    return nullptr;
  }

  bool Find(std::vector<core::Ingredient>& ingredients) {
    for (core::Ingredient& ingredient : ingredients) {
      if (!_items.Contains(ingredient.Thing.Uid)) return false;  // the log has told so already
      ingredient.Item = _items.Get(ingredient.Thing);
    }
    return true;
  }

  /// Whether the recipe needs its own product, by way of the recipes that were taken so far.
  bool NeedsItself(const StationRecipe& recipe) const {
    std::vector<std::string> needed;
    const auto need = [&](const StationRecipe& by) {
      for (const core::Ingredient& part : by.Consume)
        if (std::find(needed.begin(), needed.end(), part.Thing.Uid) == needed.end())
          needed.push_back(part.Thing.Uid);
    };
    need(recipe);
    for (size_t next = 0; next < needed.size(); ++next) {
      if (recipe.Product()->Thing.Is(needed[next])) return true;
      if (const StationRecipe* maker = _stations.GetRecipeWithResult(needed[next])) need(*maker);
    }
    return false;
  }

  Stations& _stations;
  const items::Items& _items;
  const Craftsman _craftsman;
  std::set<std::string> _recipes;
  std::set<std::pair<std::string, std::string>> _rows;  // also of recipes that were left out
};

}  // namespace

void Stations::Inject(const items::Items& items) {
  std::set<std::string> known;
  std::erase_if(List, [&](const Station& station) {
    if (known.insert(station.Uid).second) return false;
    engine::LogError("stations.tsv: " + station.Uid + " is there twice; the second row is left out");
    return true;
  });
  for (Station& station : List) {
    station.Recipes.clear();
    station.Upgrades.clear();
  }
  Sorter sorter(*this, items);
  for (StationRecipe& recipe : Recipes) sorter.Take(recipe);
  for (StationUpgrade& upgrade : Upgrades) sorter.Take(upgrade);
}

}  // namespace game::stations
