// What each bunker is like, a row each in the table "bunkers".
#pragma once

#include "game/map/MultiBot.hpp"

namespace game::story {

/// The guard who waits inside. The type None is nobody.
struct BunkerBot {
  int Level = 1;
  map::BotClothSet Cloth;
  map::BotWeaponData Weapon;
  enemies::EnemyActionType Type = enemies::EnemyActionType::None;
  FIELDS(BunkerBot, Level, Cloth, Weapon, Type)
};

struct BunkerValue {
  std::string Uid, Prefab;
  int MinutesToRegenDrop = 0;  // until its boxes are filled anew
  BunkerBot Bot;
  FIELDS(BunkerValue, Uid, Prefab, MinutesToRegenDrop, Bot)
};

class BunkersData {
 public:
  /// The first one stands in for an unknown bunker, which the log tells.
  const BunkerValue& Get(const std::string& uid) const;
  int GetRegenerationTime(const std::string& uid) const { return Get(uid).MinutesToRegenDrop; }

 private:
  std::vector<BunkerValue> _values;
  FIELDS(BunkersData, _values)
};

}  // namespace game::story
