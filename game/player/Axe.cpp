#include "game/player/Axe.hpp"

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Model.hpp"
#include "game/core/Lessons.hpp"

namespace game::player {

void Axe::Act(const items::Item* item) {
  if (!item || _isSwim) return;
  if (IsWeapon()) return Weapon::Act(item);
  if (IsRecovering() || !GetWeapon(item->GetUid())) return;
  StartAttack(item->GetUid());
  _arms.UseWeapon(
      _useItem, [this] { DestroyBuildings(); }, _weapon->TimeForAttack, [this] { PlayRandomInAudio(); });
}

std::optional<Axe::Aim> Axe::FindAim() const {
  static const engine::LayerMask kMask{"Default", "Foundation", "Station",
                                       "Wall",    "Barricade",  "HighStructure"};
  const engine::Camera* const camera = engine::Camera::Main();
  if (!camera || !_weapon) return std::nullopt;
  const engine::physics::Ray ray = camera->CenterRay();
  float nearest = 2 * _weapon->Range;
  std::optional<Aim> aim;
  for (const auto& hit :
       engine::physics::RaycastAll(ray, nearest, kMask, engine::physics::Triggers::Ignore)) {
    const auto building = BuildingAt(hit);
    const float way = building ? engine::IntersectRay(*building->Object, ray) : hit.distance;
    if (way >= nearest) continue;
    nearest = way;
    aim.reset();
    if (building) aim = {*building, ray.from + ray.direction * way};
  }
  return aim;
}

std::optional<construction::NewBuildFullValue> Axe::BuildingAt(const engine::physics::Hit& hit) const {
  for (const engine::Object* part = &hit.HitObject(); part; part = part->Parent())
    if (const auto building = _buildingHelper.Get(part->Id())) return building;
  return std::nullopt;
}

void Axe::DestroyBuildings() {
  if (!core::Lessons::TutorialDone || _isSwim) return;
  const auto aim = FindAim();
  if (!aim) return;
  _woodChop->Show(aim->Point);
  PlayRandomOutAudio();
  AddHitForBuilding(aim->Building);
}

void Axe::AddHitForBuilding(const construction::NewBuildFullValue& building) {
  const int id = building.Value->InstanceId;
  const std::string uid = building.Value->Uid;
  switch (_buildingHelper.Chop(id)) {
    case construction::BuildingHitResult::Hit:
      UseItem();
      return _healthBar.Show(uid, [=, this] { return CountHitsWhileAimed(id); });
    case construction::BuildingHitResult::Destroy:
      UseItem();
      _salvage.ReturnPartsOf(uid);
      return _healthBar.Hide();
    default:
      _alertsShow.Fire("Warning.NoDestroy");
      _healthBar.Hide();
  }
}

int Axe::CountHitsWhileAimed(int building) const {
  const auto aim = FindAim();
  return aim && aim->Building.Value->InstanceId == building ? _buildingHelper.GetHits(building) : 0;
}

}  // namespace game::player
