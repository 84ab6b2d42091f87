// Deals the player's damage to enemies, by blades, shots and traps.
//   if (_damage.DoDamage(hit.HitObject(), 12, hit.point)) UseItem();
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/physics/Physics.hpp"
#include "game/core/Statistics.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/IBotEquipment.hpp"
#include "game/player/Armor.hpp"
#include "game/player/HealthBarManager.hpp"
#include "game/player/HitEffects.hpp"
#include "game/player/WeaponModels.hpp"

namespace game::player {

class DamageManager {
 public:
  static constexpr float kThick = 0.33f,
                         kBeside = 1;  // metres beside the line of aim at which a blow and a shot still hit

  /// `target` is the part of the body that was hit, and `point` where. False when `target` is no part of an
  /// enemy to fight, or `damage` is 0.
  bool DoDamage(engine::Object& target, float damage, std::optional<glm::vec3> point = std::nullopt);
  bool IsEnemy(engine::Object& target) const { return Find(target); }
  /// An enemy on `line`, else one within `beside` metres of the line. Skips enemies behind something solid.
  std::optional<engine::physics::Hit> FindEnemy(const engine::physics::Ray& line, float beside,
                                                float range) const;

  /// What the clothes of `bot` take off each hit.
  float ReductionDamage(const engine::Object& bot, float maxHp) const {
    return _armor.GetDamageReduction(_botEquipment->GetMyCloth(bot), static_cast<int>(maxHp));
  }

  /// Whether a blow or shot with this tool would hit an enemy now.
  bool IsInReach(const std::string& weapon) const;

 private:
  enemies::IEnemyManager* Find(engine::Object& target) const;
  float AfterSkillsAndArmor(const enemies::IEnemyManager& enemy, const engine::Object& body,
                            float damage) const;

  enemies::EnemyFabric& _enemies = engine::Bound();
  enemies::IBotEquipment* _botEquipment = engine::Bound();
  const Armor& _armor = engine::Bound();
  const WeaponModels& _weapons = engine::Bound();
  HealthBarManager& _healthBars = engine::Bound();
  HitEffects& _hitEffects = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
};

}  // namespace game::player
