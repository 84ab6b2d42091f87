#include "game/map/RemoteRaftsData.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Ref.hpp"

namespace game::map {
namespace {

template <class Matches>
const RemoteRaftsValue& Find(const std::vector<RemoteRaftsValue>& rows, const std::string& what,
                             Matches matches) {
  const auto row = std::ranges::find_if(rows, matches);
  if (row != rows.end()) return *row;
  if (rows.empty()) throw engine::AbsentError("no row in the table of strangers' doves");
  engine::LogError("[RemoteRaftsData] there is no row for " + what);
  return rows.front();
}

}  // namespace

const RemoteRaftsValue& RemoteRaftsData::OfBot(int botLevel) const {
  return Find(_res, "strangers of level " + std::to_string(botLevel), [=](const RemoteRaftsValue& row) {
    return row.MinLevelBot <= botLevel && botLevel <= row.MaxLevelBot;
  });
}

const RemoteRaftsValue& RemoteRaftsData::OfDove(int doveLevel) const {
  return Find(_res, "doves of level " + std::to_string(doveLevel),
              [=](const RemoteRaftsValue& row) { return row.DoveLevel == doveLevel; });
}

enemies::EnemyActionType RemoteRaftsData::GetRandomType(int botLevel) const {
  using enum enemies::EnemyActionType;
  const RemoteRaftsValue& row = OfBot(botLevel);
  int drawn = engine::Chance().Int(0, 100);
  if ((drawn -= row.ProbalityActive) < 0) return Active;
  if ((drawn -= row.ProbalityPassive) < 0) return Passive;
  if ((drawn -= row.ProbalityDeferred) < 0) return Deferred;
  return None;
}

int RemoteRaftsData::CreateRandomDoveIndex(int botLevel) const {
  return engine::Chance().Int(1, OfBot(botLevel).MaxRaftsForLevel + 1);
}

BotClothSet RemoteRaftsData::GetCloth(int botLevel) const {
  return engine::Chance().Any(OfBot(botLevel).ClothSets);
}

BotWeaponData RemoteRaftsData::GetWeapon(int botLevel) const {
  return engine::Chance().Any(OfBot(botLevel).Weapons);
}

std::string RemoteRaftsData::GetDropForConstruction(int doveLevel, const std::string& construction,
                                                    int number) const {
  const auto& rows = OfDove(doveLevel).DropContainers;
  for (const std::string& uid : {construction, construction + std::to_string(number)}) {
    const auto row = std::ranges::find(rows, uid, &RemoterDoveContainer::ObjectUid);
    if (row != rows.end()) return row->DropContainerUid;
  }
  return "";
}

}  // namespace game::map
