// What each bunker is like, a row each in the table "bunkers".
#pragma once

#include "game/map/MultiBot.hpp"

namespace game::story {

/// The guard who waits inside. With the type `None` there is no guard.
struct BunkerBot {
  int Level = 1;
  map::BotClothSet Cloth;
  map::BotWeaponData Weapon;
  enemies::EnemyActionType Type = enemies::EnemyActionType::None;
  FIELDS(BunkerBot, Level, Cloth, Weapon, Type)
};

struct BunkerValue {
  std::string Uid, Prefab;
  int MinutesToRegenDrop = 0;  // until the boxes are filled anew
  BunkerBot Bot;
  FIELDS(BunkerValue, Uid, Prefab, MinutesToRegenDrop, Bot)
};

class BunkersData {
 public:
  /// For an unknown bunker it logs an error and returns the first one.
  const BunkerValue& Get(const std::string& uid) const;
  int GetRegenerationTime(const std::string& uid) const { return Get(uid).MinutesToRegenDrop; }

 private:
  std::vector<BunkerValue> _values;
  FIELDS(BunkersData, _values)
};

}  // namespace game::story
