// What each level asks for and gives. Levels are counted from 0, as in the player's record; the table has
// them as players see them, from 1.
#pragma once

#include <vector>

#include "engine/base/Fields.hpp"
#include "game/core/ExpType.hpp"

namespace game::progression {

struct ExpValue {
  int Level = 0;
  int ForLevel = 0;  // experience that ends this level
  int Loot = 0, Building = 0, Station = 0, Quest = 0, Bot = 0, Enemy = 0;
  float TimeHp = 0;  // seconds until one point of health comes back
  int Hp = 0;
  int BotBuild = 0;
  FIELDS(ExpValue, Level, ForLevel, Loot, Building, Station, Quest, Bot, Enemy, TimeHp, Hp, BotBuild)
};

class ExpData {
 public:
  int LevelMax() const { return static_cast<int>(Levels.size()); }
  /// True for the last level, where experience has no effect any more.
  bool IsLast(int level) const { return level + 1 >= LevelMax(); }
  /// The row of a level. A level beyond the table has the last row.
  const ExpValue& GetValue(int level) const;
  int ForLevel(int level) const { return GetValue(level).ForLevel; }
  int HpOnLevel(int level) const { return GetValue(level).Hp; }
  float GetTimeHp(int level) const { return GetValue(level).TimeHp; }
  int ExpForType(core::ExpType type, int level) const;
  /// The experience that a gift of a whole level adds; 0 at the last level.
  int ExpForLevelUp(int currentExp, int level) const;
  /// The experience that the next `difference` levels take together. `playerLevel` is counted as players see
  /// it.
  int ExpForLevel(int playerLevel, int difference) const;

 private:
  const ExpValue* Row(int playerLevel) const;

  std::vector<ExpValue> Levels;
  FIELDS(ExpData, Levels)
};

}  // namespace game::progression
