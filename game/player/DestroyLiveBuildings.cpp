#include "game/player/DestroyLiveBuildings.hpp"

#include <cmath>

#include "game/progression/SkillEffectsManager.hpp"

namespace game::player {

bool DestroyLiveBuildings::Check() {
  auto* const building = _caster.CastParent<Building>(_settings.Distance, _settings.RayCastLayer);
  _building = building && IsMeant(*building) ? building : nullptr;
  if (!_building) return false;
  building->Aim();
  const std::string& name = building->Owner().Name();
  if (std::exchange(_seen, name) != name) _statisticsAdd.Fire("near." + name.substr(0, name.find('(')), 1);
  return true;
}

/// Floors are in view all the time. Who wants to break one has the tool in hand.
bool DestroyLiveBuildings::IsMeant(const Building& building) const {
  const construction::NewConstructionsValue* const row = _constructions.Get(building.Value().Uid);
  using enum construction::NewConstructionTypes;
  return !row || (row->Type != Floor && row->Type != FloorHalf) || building.Value().Find(_arms.CurrentUse());
}

auto DestroyLiveBuildings::FindWeapon() const -> const Weapon* {
  const Weapon* strongest = nullptr;
  if (!_building) return strongest;
  for (const Weapon& weapon : _building->Value().WeaponsForDestoryIt)
    if (_tools.Find(weapon.ItemUid)) strongest = &weapon;
  return strongest;
}

void DestroyLiveBuildings::Act(const items::Item*) {
  if (_isUse || !_building) return;
  if (_building->IsKept) return _alertsShow.Fire("OwnerFirst");
  const Weapon* const weapon = FindWeapon();
  if (!weapon) return TellWhatIsMissing();
  constexpr float kUsual = 1.5f;  // seconds of a blow
  const WeaponModel* const model = _weapons.Get(weapon->ItemUid);
  UpdateAudioData(weapon->ItemUid);
  if (_arms.CurrentUse() != weapon->ItemUid) {
    _arms.Disable();
    _arms.Draw(weapon->ItemUid);
  }
  _isUse = _arms.UseWeapon(
      weapon->ItemUid, [=, this, building = _building] { HitBuilding(*weapon, building); },
      model ? model->TimeForAttack : kUsual, [this] { PlayRandomInAudio(); });
}

void DestroyLiveBuildings::TellWhatIsMissing() {
  const construction::WeaponsForBuildings& weapons = _building->Value().WeaponsForDestoryIt;
  if (!weapons.empty()) _alertsShow.Fire("No" + weapons.front().ItemUid);
}

void DestroyLiveBuildings::HitBuilding(const Weapon& weapon, engine::Ref<Building> building) {
  _isUse = false;
  if (!building) return;
  using progression::SkillEffectsManager, progression::SkillEffectType;
  const float skill = SkillEffectsManager::GetSkillEffectCoefFromDictionary(SkillEffectType::BuildShot);
  _hitShow.Burst("Chips" + std::string(engine::NameOf(building->Value().Material)), InView(*building));
  PlayRandomOutAudio();
  _tools.Wear(_tools.Find(weapon.ItemUid), weapon.ItemDestroy);
  if (!_tools.Find(weapon.ItemUid)) _arms.DisableCurrentObject();  // it broke
  _onLiveBgDamage.Fire(*building, static_cast<int>(std::nearbyint(weapon.Damage * skill)));
}

/// Where one looks at it, as only floors have their middle in sight.
glm::vec3 DestroyLiveBuildings::InView(const Building& building) const {
  const engine::Camera* const eyes = engine::Camera::Main();
  const auto hit = eyes ? engine::physics::Cast(eyes->CenterRay(), _settings.Distance, _settings.RayCastLayer)
                        : std::nullopt;
  return hit && hit->HitObject().FindAbove<Building>() == &building ? hit->point
                                                                    : building.Owner().Position();
}

bool DestroyLiveBuildings::IsMyTool(const items::Item& item) const {
  return !_isUse && _building && _building->Value().Find(item.GetUid());
}

float DestroyLiveBuildings::GetDurability() {
  const Weapon* const weapon = FindWeapon();
  return weapon ? _tools.Find(weapon->ItemUid)->DurabilityPercent() : 0;
}

}  // namespace game::player
