// One stranger with a dove somewhere on the map: their name, clothes and weapon, and where the dove lies.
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

/// How much durability things have left, in percent.
struct DurabilityRange {
  int MinDurability = 0, MaxDurability = 0;  // 0 stands for the usual values, 1 and 100

  /// A random durability in this range for the item, at least 1.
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
  int TimeToBorn = 0;  // seconds from the player's arrival until a deferred stranger comes
  int DoveLevel = -1;  // -1 for the abandoned dove of the lessons
  int DoveIndex = 1;   // which of the doves of that level
  int DoveOnMap = 0;   // the anchor at which the dove lies
  bool IsDoveLooted = false;
  BotClothSet Cloth;
  BotWeaponData Weapon;
  bool IsAlive = true;
  enemies::EnemyActionType Type = enemies::EnemyActionType::None;
  FIELDS(MultiBot, Level, Name, TimeToBorn, DoveLevel, DoveIndex, DoveOnMap, IsDoveLooted, Cloth, Weapon,
         IsAlive, Type)
};

}  // namespace game::map
