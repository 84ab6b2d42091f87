// The kinds of enemies, how strong each is at its levels, and which type of manager controls it.
#pragma once

#include <string>
#include <vector>

#include "engine/base/EnumNames.hpp"
#include "engine/base/Fields.hpp"
#include "game/core/RecordNames.hpp"

namespace game::enemies {

struct EnemyIndex {
  core::EnemyName Uid;  // also the name of its template
  int Level = 1;
  std::string UniqueUid = "";  // `GetUid` of the live enemy, once it has been placed
  FIELDS(EnemyIndex, Uid, Level)

  std::string Index() const { return Uid + "." + std::to_string(Level); }  // "Spider.1"
  bool operator==(const EnemyIndex& other) const { return Uid == other.Uid && Level == other.Level; }
};

/// What a stranger does when the player comes. `None`: there is no stranger. `Passive`: he only defends
/// himself. `Deferred`: he comes later, and attacks then.
enum class EnemyActionType { None, Active, Passive, Deferred };
NAMES(EnemyActionType, None, Active, Passive, Deferred)

struct EnemyModel {
  std::string Header;
  EnemyIndex Index;
  std::string Name;  // a text key, or a stranger's own name
  float Scale = 1;
  float MovementSpeed = 1, MaxHP = 1, Armor = 0;
  float WalkRadius = 0, WalkInterval = 0;
  float PlayerDetectionRadius = 0;           // metres to which the enemy sees, and its health bar is shown
  float BulletSpeed = 0, RangeSpitting = 0;  // of enemies that shoot
  float MinDamage = 0, MaxDamage = 0;
  float AttackSpeed = 1, AttackRange = 1;  // blows a second, metres
  std::string ContainerId;                 // uid of the loot; "" for none
  std::string MarkerIcon, WindowIcon;
  EnemyActionType ActionType = EnemyActionType::None;  // of a stranger
  int Level = 0;                                       // of a stranger, as the player sees it
  FIELDS(EnemyModel, Header, Index, Name, Scale, MovementSpeed, MaxHP, Armor, WalkRadius, WalkInterval,
         PlayerDetectionRadius, BulletSpeed, RangeSpitting, MinDamage, MaxDamage, AttackSpeed, AttackRange,
         ContainerId, MarkerIcon, WindowIcon)

  std::string Uid() const { return Index.Index(); }
};

class EnemyModels {
 public:
  /// Null, and a line in the log, for an unknown index.
  EnemyModel* Get(const EnemyIndex& index);
  const std::vector<EnemyModel>& GetAll() const { return _enemies; }
  int GetMaxBotLevel() const;  // 1 at least
  void Clear() { _enemies.clear(); }

 private:
  std::vector<EnemyModel> _enemies;
  FIELDS(EnemyModels, _enemies)
};

enum class TypeManager {
  Crab,
  Spider,
  ZombieTutorial,
  ZombieSwimmer,
  ZombieSwimmerOnDove,
  ZombieCommando,
  ZombieCommandoOnDove,
  ZombieSoldier,
  ZombieWalking,
  Shark,
  IslandShark
};
NAMES(TypeManager, Crab, Spider, ZombieTutorial, ZombieSwimmer, ZombieSwimmerOnDove, ZombieCommando,
      ZombieCommandoOnDove, ZombieSoldier, ZombieWalking, Shark, IslandShark)

struct EnemyManagerData {
  std::string Uid;
  TypeManager Manager = TypeManager::Spider;
  FIELDS(EnemyManagerData, Uid, Manager)
};

class Managers {
 public:
  /// Null, and a line in the log, for an unknown enemy.
  const EnemyManagerData* Get(const std::string& uid) const;
  bool Contains(const std::string& uid) const;
  const std::vector<EnemyManagerData>& GetEnemiesManagers() const { return _enemiesManagersData; }

 private:
  std::vector<EnemyManagerData> _enemiesManagersData;
  FIELDS(Managers, _enemiesManagersData)
};

}  // namespace game::enemies
