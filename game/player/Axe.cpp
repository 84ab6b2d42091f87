#include "game/player/Axe.hpp"

#include "engine/graphics/Camera.hpp"
#include "game/core/Lessons.hpp"

namespace game::player {

void Axe::Act(const items::Item* item) {
  if (!item || _isSwim) return;
  if (IsWeapon()) return Weapon::Act(item);
  if (IsResting() || !GetWeapon(item->GetUid())) return;
  StartAttack(item->GetUid());
  _arms.UseWeapon(
      _useItem, [this] { DestroyBuildings(); }, _weapon->TimeForAttack, [this] { PlayRandomInAudio(); });
}

std::optional<engine::physics::Hit> Axe::Cast() const {
  static const engine::LayerMask kMask{"Default", "Foundation", "Station",
                                       "Wall",    "Barricade",  "HighStructure"};
  const engine::Camera* const camera = engine::Camera::Main();
  if (!camera || !_weapon) return std::nullopt;
  return engine::physics::Cast(camera->CenterRay(), 2 * _weapon->Range, kMask,
                               engine::physics::Triggers::Ignore);
}

std::optional<construction::NewBuildFullValue> Axe::BuildingAt(const engine::physics::Hit& hit) const {
  for (const engine::Object* part = &hit.HitObject(); part; part = part->Parent())
    if (const auto building = _buildingHelper.Get(part->Id())) return building;
  return std::nullopt;
}

void Axe::DestroyBuildings() {
  if (!core::Lessons::TutorialDone || _isSwim) return;
  const auto hit = Cast();
  const auto building = hit ? BuildingAt(*hit) : std::nullopt;
  if (!building) return;
  _woodChop->Show(hit->point);
  PlayRandomOutAudio();
  AddHitForBuilding(*building);
}

void Axe::AddHitForBuilding(const construction::NewBuildFullValue& building) {
  const int id = building.Value->InstanceId;
  const std::string uid = building.Value->Uid;
  switch (_buildingHelper.Hit(id)) {
    case construction::BuildingHitResult::Hit:
      UseItem();
      return _healthBar.Show(uid, building.Value->Hits, [=, this] { return !IsAimedAt(id); });
    case construction::BuildingHitResult::Destroy:
      UseItem();
      _salvage.ReturnPartsOf(uid);
      return _healthBar.Hide();
    default:
      _alertsShow.Fire("Warning.NoDestroy");
      _healthBar.Hide();
  }
}

bool Axe::IsAimedAt(int building) const {
  const auto hit = Cast();
  const auto aimed = hit ? BuildingAt(*hit) : std::nullopt;
  return aimed && aimed->Value->InstanceId == building;
}

}  // namespace game::player
