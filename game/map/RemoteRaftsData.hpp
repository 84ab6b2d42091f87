// How strangers live, by their level: on which doves, in what clothes, and what can be looted there.
#pragma once

#include "game/map/MultiBot.hpp"

namespace game::map {

/// Which loot a construction holds. "SmallChest2" is only the second chest of a dove.
struct RemoterDoveContainer {
  std::string ObjectUid, DropContainerUid;
  FIELDS(RemoterDoveContainer, ObjectUid, DropContainerUid)
};

struct RemoteRaftsValue {
  int DoveLevel = 1;
  int MinLevelBot = 0, MaxLevelBot = 0;  // of the strangers who live on such doves
  // Percent of the strangers who act so. The others have left their dove.
  int ProbalityActive = 0, ProbalityPassive = 0, ProbalityDeferred = 0;
  int BotDeferredTime = 0;   // seconds that a deferred stranger stays away
  int MaxRaftsForLevel = 1;  // how many such doves there are
  std::vector<BotClothSet> ClothSets;
  std::vector<BotWeaponData> Weapons;
  std::vector<RemoterDoveContainer> DropContainers;
  FIELDS(RemoteRaftsValue, DoveLevel, MinLevelBot, MaxLevelBot, ProbalityActive, ProbalityPassive,
         ProbalityDeferred, BotDeferredTime, MaxRaftsForLevel, ClothSets, Weapons, DropContainers)
};

class RemoteRaftsData {
 public:
  /// For a level without a row it logs an error and returns the first row.
  const RemoteRaftsValue& OfBot(int botLevel) const;
  const RemoteRaftsValue& OfDove(int doveLevel) const;

  // The next four functions choose at random in each call.
  enemies::EnemyActionType GetRandomType(int botLevel) const;
  int CreateRandomDoveIndex(int botLevel) const;
  BotClothSet GetCloth(int botLevel) const;
  BotWeaponData GetWeapon(int botLevel) const;

  /// The uid of the loot in this construction, or "". `number` counts the constructions of its kind from 1.
  std::string GetDropForConstruction(int doveLevel, const std::string& construction, int number) const;

 private:
  std::vector<RemoteRaftsValue> _res;
  FIELDS(RemoteRaftsData, _res)
};

}  // namespace game::map
