// The saved player. The whole game shares one such record and changes it in place.
#pragma once

#include "game/core/Ingredient.hpp"
#include "game/core/StorageJson.hpp"

namespace game::save {

/// How a dead player comes back.
enum class RespawnType {
  None,  // not chosen yet
  NewGame,
  Free,
  Video,
  BlackWater,
  OneWay
};
NAMES(RespawnType, None, NewGame, Free, Video, BlackWater, OneWay)

/// Health, hunger or thirst.
struct Status {
  int Value = 0;
  float AdvTimer = 0;
  float Timer = 0;
  int Step = 0;  // the alert that the status had reached
  FIELDS(Status, Value, AdvTimer, Timer, Step)
};

/// Stations, storages, markers and timers keep their own numbers and texts as lists of such pairs.
struct LongEntry {
  std::string Key;
  std::int64_t Value = 0;
  FIELDS(LongEntry, Key, Value)
};
struct StringEntry {
  std::string Key, Value;
  FIELDS(StringEntry, Key, Value)
};

struct PlayerJson {
  static constexpr const char *KEY = "Player.Data", *kNameless = "Player";

  glm::vec3 Position{};
  int Level = 0;  // counted from 0; players see one more
  std::string Name = kNameless;
  float CurrentExpirience = 0;  // towards the next level
  int Dublon = 0;
  bool IsDie = false;
  save::RespawnType RespawnType = save::RespawnType::None;
  std::string Death;  // what killed the player
  Status Hunger, Thirst, Health;
  std::vector<core::StorageJson> Containers;
  std::vector<std::string> UidEntries;  // pairs up with Entries
  std::vector<LongEntry> Entries;
  std::vector<std::string> UidStringEntries;  // pairs up with StringEntries
  std::vector<StringEntry> StringEntries;
  std::vector<core::Ingredient> SavedItems;  // for the next life
  std::vector<std::string> RecipeUids;       // known or being studied
  /// Pairs up with RecipeUids: the tick at which the study ends, or the largest number for a known recipe.
  std::vector<std::int64_t> RecipeTimers;
  double TotalPlayerTime = 0;  // seconds of this life
  double CurrentWorldTime = 0;
  bool ToCharacteristic = false;  // after a respawn: the characteristics begin anew from the statuses
  FIELDS(PlayerJson, Position, Level, Name, CurrentExpirience, Dublon, IsDie, RespawnType, Death, Hunger,
         Thirst, Health, Containers, UidEntries, Entries, UidStringEntries, StringEntries, SavedItems,
         RecipeUids, RecipeTimers, TotalPlayerTime, CurrentWorldTime, ToCharacteristic)
};

}  // namespace game::save
