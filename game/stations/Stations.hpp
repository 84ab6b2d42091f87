// The kinds of stations that can stand on the dove: what each makes, how it is upgraded and what it begins
// with. The records come from tables, are shared by everybody and last for the whole run.
#pragma once

#include <memory>

#include "game/items/Storage.hpp"
#include "game/progression/SkillEffectsManager.hpp"
#include "game/save/PlayerJson.hpp"

namespace game::stations {

struct StationRecipe {
  std::string Station, Uid;  // no two recipes share a `Uid`
  int Level = 0;             // needed level of the station, from 1
  int SpeedUpTime = 0;       // seconds that a film takes off
  std::vector<core::Ingredient> Consume;
  std::vector<core::Ingredient> Result;  // the first one is the product
  int CatcherProbability = 0;            // weight in a net's random draw
  int BaseDuration = 0;                  // seconds
  FIELDS(StationRecipe, Station, Uid, Level, SpeedUpTime, Consume, Result, CatcherProbability, BaseDuration)

  std::vector<progression::SkillEffectType> Skills;  // that shorten a run

  /// Seconds of one run with the player's skills, at least one.
  int Duration() const;
  /// Whether these cells hold enough for one run.
  bool CanCreate(const std::vector<items::CellRef>& cells) const;
  /// The first result, or null.
  const core::Ingredient* Product() const { return Result.empty() ? nullptr : &Result.front(); }
  /// A copy that takes only a second.
  StationRecipe Clone() const;
};

/// How much faster an upgrade makes a recipe. For a larder or a water tank, how much more the player's vital
/// can hold.
struct UpgradeRecipe {
  std::string Recipe;
  int Coef = 0;  // percent, or units of the vital
  FIELDS(UpgradeRecipe, Recipe, Coef)

  /// `Coef` with the player's skills.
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

/// How a station works.
enum class StationKind {
  None,  // it only stands there
  StationUpgradable,
  Sequence,
  Grower,
  StationBonfire,
  Manufacture,
  Fabric,
  Christmas,
  Collector,
  Catcher,
  StatusStorage,
  Chest,  // only keeps things; no window opens it
  ChestExtendable,
  Bedroom,
  Radar,
  LotteryBox,
  LeadersBoard
};
NAMES(StationKind, None, StationUpgradable, Sequence, Grower, StationBonfire, Manufacture, Fabric, Christmas,
      Collector, Catcher, StatusStorage, Chest, ChestExtendable, Bedroom, Radar, LotteryBox, LeadersBoard)

struct Station {
  std::string Uid;
  StationKind Kind = StationKind::None;
  std::vector<save::LongEntry> Entries;  // the entries of a new station
  std::vector<save::StringEntry> StringEntries;
  std::vector<items::Storage::Settings> Containers;  // input and output, or only one of them
  int Slots = 0;                                     // places that make something, four at most
  std::vector<int> SlotCosts;                        // dublons for the second, third and fourth of them
  std::string Icon;
  FIELDS(Station, Uid, Kind, Entries, StringEntries, Containers, Slots, SlotCosts, Icon)

  std::vector<StationRecipe> Recipes;
  std::vector<StationUpgrade> Upgrades;  // by the station's level before the upgrade
};

class Stations {
 public:
  std::vector<Station> List;

  const Station* Find(const std::string& uid) const;  // none when unknown
  bool Contains(const std::string& uid) const { return Find(uid); }
  /// The station that has this recipe, or "".
  std::string GetStationWithRecipe(const std::string& recipe) const;
  const StationRecipe* GetRecipe(const std::string& uid) const;
  /// The first recipe whose product is this item, or null.
  const StationRecipe* GetRecipeWithResult(const std::string& item) const;

  /// Sorts the rows by uid. To be called only while no station stands, because each keeps a pointer to its
  /// row.
  void Sort();
  /// Looks up all items and leaves out rows that can't work. The log tells which.
  void Inject(const items::Items& items);

 private:
  std::vector<StationRecipe> Recipes;  // as the tables list them; `Inject` gives them to their stations
  std::vector<StationUpgrade> Upgrades;
  FIELDS(Stations, List, Recipes, Upgrades)
};

}  // namespace game::stations
