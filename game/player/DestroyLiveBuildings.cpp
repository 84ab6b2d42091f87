#include "game/player/DestroyLiveBuildings.hpp"

#include <cmath>

#include "engine/graphics/Camera.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::player {

/// What the player looks at. Triggers count only if they are buildings, unlike the area in which a door
/// opens.
std::optional<engine::physics::Hit> DestroyLiveBuildings::InSight() const {
  const engine::Camera* const camera = engine::Camera::Main();
  if (!camera) return std::nullopt;
  for (const auto& hit :
       engine::physics::RaycastAll(camera->CenterRay(), _settings.Distance, _settings.RayCastLayer))
    if (!hit.collider->IsTrigger() || hit.HitObject().Find<Building>()) return hit;
  return std::nullopt;
}

bool DestroyLiveBuildings::Check() {
  const auto hit = InSight();
  auto* const building = hit ? hit->HitObject().FindAbove<Building>() : nullptr;
  _building = building && IsMeant(*building) ? building : nullptr;
  if (!_building) return false;
  _place = hit->point;
  _whyNot = WhyNot(*building);
  if (!_whyNot) building->ShowOutline();
  const std::string& name = building->Owner().Name();
  if (std::exchange(_seen, name) != name) _statisticsAdd.Fire("near." + name.substr(0, name.find('(')), 1);
  return true;
}

/// Whether the player means to break the building. Floors are always in view, so they need the right tool in
/// hand. Boxes are opened instead.
bool DestroyLiveBuildings::IsMeant(const Building& building) const {
  const auto* const box = building.Owner().Find<world::DropContainerComponent>();
  if (box && box->IsEnabled()) return false;
  const construction::NewConstructionsValue* const row = _constructions.Get(building.Value().Uid);
  using enum construction::NewConstructionTypes;
  return !row || (row->Type != Floor && row->Type != FloorHalf) || building.Value().Find(_arms.CurrentUse());
}

/// Boxes that would fall with the building must be empty, or their loot would be lost. A living owner's boxes
/// are switched off, because the owner has to be beaten first.
const char* DestroyLiveBuildings::WhyNot(const Building& building) const {
  for (const auto* const piece :
       _builder.FallingWith(*building.Owner().Find<construction::ConstructionInstance>())) {
    const auto* const box = piece->Owner().Find<world::DropContainerComponent>();
    if (box && !box->IsEnabled()) return "OwnerFirst";
    const world::ContainerRef loot = box ? _boxes.Get(piece->Owner()) : nullptr;
    if (loot && !loot->ItemsToDrop->IsEmpty()) return "EmptyFirst";
  }
  return nullptr;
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
  if (_whyNot) return _alertsShow.Fire(_whyNot);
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
      weapon->ItemUid,
      [=, this, building = _building, place = _place] { HitBuilding(*weapon, building, place); },
      model ? model->TimeForAttack : kUsual, [this] { PlayRandomInAudio(); });
}

void DestroyLiveBuildings::TellWhatIsMissing() {
  const construction::WeaponsForBuildings& weapons = _building->Value().WeaponsForDestoryIt;
  if (!weapons.empty()) _alertsShow.Fire("No" + weapons.front().ItemUid);
}

void DestroyLiveBuildings::HitBuilding(const Weapon& weapon, engine::Ref<Building> building,
                                       const glm::vec3& place) {
  _isUse = false;
  if (!building) return;
  using progression::SkillEffectsManager, progression::SkillEffectType;
  const float skill = SkillEffectsManager::GetSkillEffectCoefFromDictionary(SkillEffectType::BuildShot);
  _hitEffects.Burst("Chips" + std::string(engine::NameOf(building->Value().Material)), place);
  PlayRandomOutAudio();
  _tools.ReduceDurability(_tools.Find(weapon.ItemUid), weapon.ItemDestroy);
  if (!_tools.Find(weapon.ItemUid)) _arms.DisableCurrentObject();  // the tool broke
  _onLiveBgDamage.Fire(*building, static_cast<int>(std::nearbyint(weapon.Damage * skill)));
}

bool DestroyLiveBuildings::IsMyTool(const items::Item& item) const {
  return !_isUse && _building && _building->Value().Find(item.GetUid());
}

float DestroyLiveBuildings::GetDurability() {
  const Weapon* const weapon = FindWeapon();
  return weapon ? _tools.Find(weapon->ItemUid)->DurabilityPercent() : 0;
}

}  // namespace game::player
