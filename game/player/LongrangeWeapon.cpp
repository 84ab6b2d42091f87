#include "game/player/LongrangeWeapon.hpp"

#include "engine/graphics/Camera.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/player/Shooters.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::player {

LongrangeWeapon::LongrangeWeapon() {
  engine::Bound<core::LongrangeHit>().Listen(this, &LongrangeWeapon::OnHit);
}

int LongrangeWeapon::GetAmountAmmo() const {
  return _weapon && !_weapon->Ammo.empty() ? GetContainer()->Count(_weapon->Ammo) : 0;
}

int LongrangeWeapon::GetAmountAmmo(const items::Item& weapon) {
  return weapon.Use == Type() && GetWeapon(weapon.GetUid()) ? GetAmountAmmo() : 0;
}

void LongrangeWeapon::Hit(const items::Item& item) {
  _isDisable = false;
  if (!IsRecovering() && GetAmountAmmo() > 0) Begin(item, [this] { ShootEnemy(); });
}

void LongrangeWeapon::Begin(const items::Item& item, ArmsDrawer::Action end, ArmsDrawer::Action start) {
  GetWeapon(item.GetUid());
  StartAttack(item.GetUid());
  if (IShooter* const shooter = GetShooter()) shooter->PreShoot(_weapon->Ammo, _weapon->Range);
  _arms.UseWeapon(item.GetUid(), std::move(end), _weapon->TimeForAttack, std::move(start));
}

bool LongrangeWeapon::SpendRound() {
  using progression::SkillEffectsManager, progression::SkillEffectType;
  if (SkillEffectsManager::IsSkillEffectInRandomRange(SkillEffectType::NoAmmo)) return true;
  const auto container = GetContainer();
  const bool isThere = container->Remove(core::ThingType{_weapon->Ammo}, 1);
  container->Storage->Fire();
  return isThere;
}

/// An arrow is spent only now, so it is still there when something has kept it from flying.
void LongrangeWeapon::ShootEnemy() {
  if (_isDisable) return;
  if (!SpendRound()) return Disable();
  PlayRandomInAudio();
  if (IShooter* const shooter = GetShooter()) shooter->Shoot(_weapon->Ammo, _weapon->Range);
  UseItem();
  PlayRandomActionAudio();
  _isUse = false;
}

void LongrangeWeapon::OnHit(engine::Object* hitObject, engine::Object* ammo) {
  const engine::Camera* const eyes = engine::Camera::Main();
  if (!hitObject || !IsMine(ammo) || !_weapon || !eyes || !_damageManager.IsEnemy(*hitObject)) return;
  const glm::vec3 point = ammo ? ammo->Position() : AimAt(*hitObject, eyes->CenterRay(), _weapon->Range);
  _isHeadShot = IsHeadOn(eyes->CenterRay(), _weapon->Range);
  if (_damageManager.DoDamage(*hitObject, GetDamage(), point)) PlayRandomAttack();
}

Bow::Bow() { engine::Bound<construction::ReplaceSignals>().Reset.Listen(this, &Bow::Disable); }

void Bow::Hit(const items::Item& item) {
  GetWeapon("Bow");
  if (GetAmountAmmo() < 1) return _alertsShow.Fire("NotEnoughBowAmmo");
  LongrangeWeapon::Hit(item);
}

void Bow::Disable() {
  if (IShooter* const shooter = GetShooter()) shooter->CancelShot();
  _arms.Disable();
  _isDisable = true;
}

void Pistol::Hit(const items::Item& item) {
  if (GetAmountAmmo() < 1)
    return _alertsShow.Fire(_weapon->Ammo == "Ammo" ? "NotEnoughPistolAmmo" : "NotEnoughRifleAmmo");
  _isDisable = false;
  if (IsRecovering()) return;
  Begin(item, {}, [this] {
    UseItem();
    PlayRandomInAudio();
  });
  SpendRound();
}

}  // namespace game::player
