#include "game/player/Weapon.hpp"

#include <algorithm>

#include "engine/base/Random.hpp"
#include "engine/graphics/Camera.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::player {

Weapon::Weapon() {
  engine::Bound<core::EndGameTimer>().Listen(this, &Weapon::EndAttack);
  engine::Bound<core::Swimming>().Listen(this, &Weapon::OnSwim);
  engine::Bound<core::SharkAttacked>().Listen(this, &Weapon::OnDefence);
}

bool Weapon::IsWeapon() const {
  return _defence || core::IsOnIsland(_playerPosition->Value()) || _enemyNear.IsAggressiveEnemyNear();
}

void Weapon::Act(const items::Item* item) {
  if (item && !_isSwim && GetWeapon(item->GetUid())) Hit(*item);
}

bool Weapon::GetWeapon(const std::string& uid) {
  const WeaponModel* const weapon = _weaponsDB.Get(uid);
  if (weapon) _weapon = weapon;
  return weapon;
}

void Weapon::Hit(const items::Item& item) {
  _isDisable = false;
  if (IsRecovering() || !GetWeapon(item.GetUid())) return;
  StartAttack(item.GetUid());
  _arms.UseWeapon(
      item.GetUid(), [this] { HitEnemy(); }, _weapon->TimeForAttack, [this] { PlayRandomInAudio(); });
}

void Weapon::StartAttack(const std::string& uid) {
  UpdateAudioData(uid);
  _timerId = _gameTimer.StartWithoutSave(_weapon->TimeForAttack, true, false);
  _useItem = uid;
  _isUse = true;
}

void Weapon::EndAttack(int timer) {
  if (timer != _timerId || timer == 0) return;
  _timerId = 0;
  _isUse = false;
}

void Weapon::HitEnemy() {
  const engine::Camera* const eyes = engine::Camera::Main();
  if (_isDisable || _isSwim || !eyes) return;
  const engine::physics::Ray ray = eyes->CenterRay();
  const auto hit = _damageManager.FindEnemy(ray, DamageManager::kThick, _weapon->Range);
  if (!hit) return;
  _isHeadShot = IsHeadOn(ray, 2 * _weapon->Range);
  if (!_damageManager.DoDamage(hit->HitObject(), GetDamage(), hit->point)) return;
  _arms.PlayHitStop();
  UseItem();
  PlayRandomAttack();
}

bool IsHeadOn(const engine::physics::Ray& ray, float length) {
  return std::ranges::any_of(engine::physics::RaycastAll(ray, length),
                             [](const auto& hit) { return hit.HitObject().Tag() == "EnemyHead"; });
}

float Weapon::GetDamage() const {
  if (!_weapon) return 0;
  using progression::SkillEffectsManager, progression::SkillEffectType;
  const float damage = engine::Chance().Float(_weapon->MinDamage(), _weapon->MaxDamage());
  return _isHeadShot
             ? damage * SkillEffectsManager::GetSkillEffectCoefFromDictionary(SkillEffectType::Headshot)
             : damage;
}

void Weapon::UseItem() { _tools.ReduceDurability(_tools.FindInBelt(_useItem)); }

}  // namespace game::player
