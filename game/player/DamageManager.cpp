#include "game/player/DamageManager.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/Text.hpp"
#include "engine/graphics/Camera.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::player {
namespace {

/// Whether something solid stops a blow or shot before `point`. The dove's lowest floor doesn't, so that a
/// shark below it and an enemy at its edge can be hit.
bool IsCovered(const glm::vec3& point, const glm::vec3& from) {
  constexpr float kBefore = 0.2f;  // metres before the point, which may lie on the ground
  constexpr float kLowest = 0.5f;  // metres above the sea
  static const engine::LayerMask kSolid{"Default", "Island", "Wall", "Station", "HighStructure"};
  using enum engine::physics::Triggers;
  const engine::physics::Ray line{from, point - from};
  const float distance = glm::length(point - from) - kBefore;
  if (distance <= 0) return false;
  const auto isUpstairs = [](const engine::physics::Hit& floor) { return floor.point.y > kLowest; };
  return engine::physics::Raycast(line, distance, kSolid, Ignore) ||
         std::ranges::any_of(engine::physics::RaycastAll(line, distance, {"Foundation"}, Ignore), isUpstairs);
}

}  // namespace

/// The enemy that `target` is a part of: a head or an arm is a child of the enemy's body.
enemies::IEnemyManager* DamageManager::Find(engine::Object& target) const {
  for (const engine::Object* part = &target; part; part = part->Parent())
    if (enemies::IEnemyManager* const enemy = _enemies.GetManager(*part))
      return part->Tag() == "Enemy" ? enemy : nullptr;
  return nullptr;
}

std::optional<engine::physics::Hit> DamageManager::FindEnemy(const engine::physics::Ray& line, float beside,
                                                             float range) const {
  for (const auto& hits : {engine::physics::RaycastAll(line, range, {"Enemy"}),
                           engine::physics::SweepSphereAll(beside, line, range, {"Enemy"})})
    for (const engine::physics::Hit& hit : hits)
      if (IsEnemy(hit.HitObject()) && !IsCovered(hit.point, line.from)) return hit;
  return std::nullopt;
}

bool DamageManager::IsInReach(const std::string& weapon) const {
  const engine::Camera* const eyes = engine::Camera::Main();
  const WeaponModel* const model = eyes ? _weapons.Get(weapon) : nullptr;
  if (!model) return false;
  const bool isBlow = model->Type == WeaponModel::EType::Melee;
  return FindEnemy(eyes->CenterRay(), isBlow ? kThick : kBeside, model->Range).has_value();
}

float DamageManager::AfterSkillsAndArmor(const enemies::IEnemyManager& enemy, const engine::Object& body,
                                         float damage) const {
  using progression::SkillEffectsManager;
  using enum progression::SkillEffectType;
  const auto skill = SkillEffectsManager::GetSkillEffectCoefFromDictionary;
  const enemies::EnemyModel& model = enemy.GetModel();
  const std::string uid = model.Uid();
  const bool isBot = engine::Contains(uid, "Bot");
  if (isBot && _botEquipment) damage = std::max(damage - ReductionDamage(body, model.MaxHP), 1.f);
  return damage * skill(isBot ? BotShot : EnemyShot) *
         (engine::Contains(uid, "Shark") ? skill(SharkShot) : 1);
}

bool DamageManager::DoDamage(engine::Object& target, float damage, std::optional<glm::vec3> point) {
  enemies::IEnemyManager* const enemy = damage == 0 ? nullptr : Find(target);
  engine::Object* const body = enemy ? enemy->GetObject() : nullptr;
  if (!body) return false;
  damage = AfterSkillsAndArmor(*enemy, *body, damage);
  _hitEffects.Show(*body, point.value_or(target.Position()));
  _healthBars.DoDamage(*body, damage);
  const std::string kind = enemy->GetTruncateUid();
  enemy->DoDamage(damage);  // may kill the enemy
  if (!_enemies.GetManager(*body) || !enemy->IsAlive()) return true;
  _statisticsAdd.Fire("player.damage." + kind, damage);
  _statisticsAdd.Fire("show.damage." + kind, damage);
  return true;
}

}  // namespace game::player
