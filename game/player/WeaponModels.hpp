// How far, how hard and how often everything strikes or shoots, with what the learned skills add.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/core/RecordNames.hpp"

namespace game::player {

struct WeaponModel {
  enum class EType { Melee, LongRange };

  core::ItemName Uid;
  std::string Icon;
  EType Type = EType::Melee;
  float Range = 1;  // metres
  int Rare = 0;
  float Durability = 0;
  float _minDamage = 0, _maxDamage = 0;  // without skills
  float TimeForAttack = 1;               // seconds from one blow to the next
  core::ItemName Ammo;                   // "" for what is swung
  FIELDS(WeaponModel, Uid, Icon, Type, Range, Rare, Durability, _minDamage, _maxDamage, TimeForAttack, Ammo)

  float MinDamage() const { return GetCoef() * GetCoefForMeleeOrRange() * _minDamage; }
  float MaxDamage() const { return GetMaxCoef() * GetCoef() * GetCoefForMeleeOrRange() * _maxDamage; }
  float GetFloatDPS() const;  // damage a second
  int GetDPS() const;

  float GetCoef() const;  // what skills add for the weapon's group, as a factor
  float GetCoefForMeleeOrRange() const;
  static float GetMaxCoef();
};
NAMES(WeaponModel::EType, Melee, LongRange)

struct WeaponModels {
  std::vector<WeaponModel> List;
  FIELDS(WeaponModels, List)

  const WeaponModel* Get(const std::string& uid) const;  // none for what is no weapon
  void Clear() { List.clear(); }
  void AfterLoad();  // removes weapons that aren't in the table of items
};

}  // namespace game::player
