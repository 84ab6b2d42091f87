#include "game/player/DamageManager.hpp"

#include <algorithm>

#include "game/progression/SkillEffectsManager.hpp"

namespace game::player {
namespace {

bool Has(const std::string& text, const char* part) { return text.find(part) != std::string::npos; }

}  // namespace

/// A head or an arm lies below the body that the enemy is known by.
enemies::IEnemyManager* DamageManager::Find(engine::Object& target) const {
  for (const engine::Object* part = &target; part; part = part->Parent())
    if (enemies::IEnemyManager* const enemy = _enemies.GetManager(*part))
      return part->Tag() == "Enemy" ? enemy : nullptr;
  return nullptr;
}

std::optional<engine::physics::Hit> DamageManager::FindEnemy(const engine::physics::Ray& line, float beside,
                                                             float range) const {
  for (const auto& hits : {engine::physics::CastAll(line, range, {"Enemy"}),
                           engine::physics::SweepSphereAll(beside, line, range, {"Enemy"})})
    for (const engine::physics::Hit& hit : hits)
      if (IsEnemy(hit.HitObject())) return hit;
  return std::nullopt;
}

float DamageManager::AfterSkillsAndArmor(const enemies::IEnemyManager& enemy, const engine::Object& body,
                                         float damage) const {
  using progression::SkillEffectsManager;
  using enum progression::SkillEffectType;
  const auto skill = SkillEffectsManager::GetSkillEffectCoefFromDictionary;
  const enemies::EnemyModel& model = enemy.GetModel();
  const std::string uid = model.Uid();
  const bool isBot = Has(uid, "Bot");
  if (isBot && _botEquipment) {
    const float reduction =
        _armor.GetDamageReduction(_botEquipment->GetMyCloth(body), static_cast<int>(model.MaxHP));
    damage = std::max(damage - reduction, 1.f);
  }
  return damage * skill(isBot ? BotShot : EnemyShot) * (Has(uid, "Shark") ? skill(SharkShot) : 1);
}

bool DamageManager::DoDamage(engine::Object& target, float damage, std::optional<glm::vec3> point) {
  enemies::IEnemyManager* const enemy = damage == 0 ? nullptr : Find(target);
  engine::Object* const body = enemy ? enemy->GetObject() : nullptr;
  if (!body) return false;
  damage = AfterSkillsAndArmor(*enemy, *body, damage);
  _show.Show(*body, point.value_or(target.Position()));
  _healthBars.DoDamage(*body, damage);
  const std::string uid = enemy->GetUid(), kind = enemy->GetTruncateUid();
  enemy->DoDamage(damage);  // may be its end
  if (!_enemies.GetManager(*body) || !enemy->IsAlive()) return true;
  _statisticsAdd.Fire("player.damage." + uid, damage);
  _statisticsAdd.Fire("show.damage." + kind, damage);
  return true;
}

}  // namespace game::player
