// One stranger with a dove somewhere on the map: who it is, what it wears and carries, and where it lies.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/core/RecordNames.hpp"
#include "game/enemies/EnemyModels.hpp"

namespace game::items {
class Items;
}

namespace game::map {

/// How worn things are, in percent of new ones.
struct DurabilityRange {
  int MinDurability = 0, MaxDurability = 0;  // 0 says nothing

  /// What is left of this item, drawn anew each time; 1 at least.
  int Draw(const items::Items& items, const std::string& uid) const;
};

struct BotClothSet : DurabilityRange {
  std::vector<std::string> Cloth;
  FIELDS(BotClothSet, Cloth, MinDurability, MaxDurability)

  void Add(const std::string& uid) { Cloth.push_back(uid); }
  std::vector<int> GetRandomDurability(const items::Items& items) const;
};

struct BotWeaponData : DurabilityRange {
  core::ItemName Weapon;
  FIELDS(BotWeaponData, Weapon, MinDurability, MaxDurability)

  int GetRandomDurability(const items::Items& items) const { return Draw(items, Weapon); }
};

struct MultiBot {
  int Level = 1;
  std::string Name;
  int TimeToBorn = 0;  // seconds after the player's arrival, for a deferred one
  int DoveLevel = -1;  // -1 for the one of the first lesson
  int DoveIndex = 1;   // which of the doves of that level
  int DoveOnMap = 0;   // where it lies
  bool IsDoveLooted = false;
  BotClothSet Cloth;
  BotWeaponData Weapon;
  bool IsAlive = true;
  enemies::EnemyActionType Type = enemies::EnemyActionType::None;
  FIELDS(MultiBot, Level, Name, TimeToBorn, DoveLevel, DoveIndex, DoveOnMap, IsDoveLooted, Cloth, Weapon,
         IsAlive, Type)
};

}  // namespace game::map
