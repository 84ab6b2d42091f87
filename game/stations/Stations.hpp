// The kinds of stations that can stand on the dove: what each makes, how it is upgraded and what it begins
// with. The records come from tables, are shared by everybody and last for the whole run.
#pragma once

#include <memory>

#include "game/items/Storage.hpp"
#include "game/progression/SkillEffectsManager.hpp"
#include "game/save/PlayerJson.hpp"

namespace game::stations {

struct StationRecipe {
  std::string Station, Uid;  // no two stations have a recipe of one uid
  int Level = 0;             // the station's, from 1
  int SpeedUpTime = 0;       // seconds that a film takes off
  std::vector<core::Ingredient> Consume;
  std::vector<core::Ingredient> Result;  // the first is what it is known for
  int CatcherProbability = 0;            // its weight among what a net may catch
  int BaseDuration = 0;                  // seconds
  FIELDS(StationRecipe, Station, Uid, Level, SpeedUpTime, Consume, Result, CatcherProbability, BaseDuration)

  std::vector<progression::SkillEffectType> Skills;  // those that shorten it

  /// Seconds of one run with the player's skills, at least one.
  int Duration() const;
  /// Whether these cells hold enough for one run.
  bool CanCreate(const std::vector<items::CellRef>& cells) const;
  /// What it is known for; none without a result.
  const core::Ingredient* Product() const { return Result.empty() ? nullptr : &Result.front(); }
  /// The same, but done at once.
  StationRecipe Clone() const;
};

/// What a step changes for one recipe; for a larder, how much more it holds.
struct UpgradeRecipe {
  std::string Recipe;
  int Coef = 0;  // percent
  FIELDS(UpgradeRecipe, Recipe, Coef)

  /// With the player's skills.
  int TimeCoef() const;
};

struct StationUpgrade {
  std::string Station;
  int Level = 0;
  int Time = 0;  // seconds
  std::vector<core::Ingredient> Ingredients;
  std::vector<UpgradeRecipe> Recipes;
  FIELDS(StationUpgrade, Station, Level, Time, Ingredients, Recipes)
};

struct Station {
  std::string Uid, Kind;
  std::vector<save::LongEntry> Entries;  // what one begins with
  std::vector<save::StringEntry> StringEntries;
  std::vector<items::Storage::Settings> Containers;  // the first is the input or the only one
  int Slots = 0;                                     // places that make something, four at most
  std::vector<int> SlotCosts;                        // dublons for the second, third and fourth of them
  std::string Icon;
  FIELDS(Station, Uid, Kind, Entries, StringEntries, Containers, Slots, SlotCosts, Icon)

  std::vector<StationRecipe> Recipes;
  std::vector<StationUpgrade> Upgrades;  // by the level that the station has
};

class Stations {
 public:
  std::vector<Station> List;

  const Station* Find(const std::string& uid) const;  // none when unknown
  bool Contains(const std::string& uid) const { return Find(uid); }
  /// The station that makes it, or "".
  std::string GetStationWithRecipe(const std::string& recipe) const;
  const StationRecipe* GetRecipe(const std::string& uid) const;
  /// The first that is known for this item.
  const StationRecipe* GetRecipeWithResult(const std::string& item) const;

  /// Sorts the rows by uid. Only while no station stands, because each keeps a pointer to its row.
  void Sort();
  /// Looks up all items and leaves out rows that can't work. The log tells which.
  void Inject(const items::Items& items);

 private:
  std::vector<StationRecipe> Recipes;  // as the tables list them; `Inject` gives them to their stations
  std::vector<StationUpgrade> Upgrades;
  FIELDS(Stations, List, Recipes, Upgrades)
};

}  // namespace game::stations
