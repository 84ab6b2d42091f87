#include "game/player/PickWithItem.hpp"

#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"
#include "game/world/ResAnimator.hpp"

namespace game::player {

using items::ThingUse;

ThingUse PickWithItem::ItemForPick() const {
  const world::Res* const kind = _helperRaycast.InView().Kind;
  return kind ? kind->Tool() : ThingUse::None;
}

std::string PickWithItem::Icon() const {
  switch (ItemForPick()) {
    case ThingUse::Axe:
      return "icon_axe";
    case ThingUse::PickAxe:
      return "icon_pickaxe";
    default:
      return "function_icon_06";
  }
}

bool PickWithItem::Check() {
  const Target& target = _helperRaycast.InView();
  _isCheck = target.Kind && target.Thing && CheckNow();
  if (!_isCheck) _isUse = false;
  return _isCheck;
}

bool PickWithItem::IsMyTool(const items::Item& item) const {
  return _isCheck && item.Use == ItemForPick() && item.Use != ThingUse::None;
}

float PickWithItem::GetDurability() {
  const items::Cell* const tool = _tools.Find(ItemForPick());
  return tool ? tool->DurabilityPercent() : 0;
}

void PickWithItem::Take(const Target& target) {
  if (_isUse || !target.Kind || !target.Thing) return;
  const ThingUse use = target.Kind->Tool();
  const items::Cell* const tool = _tools.Find(use);
  if (!tool) return _alertsShow.Fire("No" + std::string(engine::NameOf(use)));
  if (use == ThingUse::None) {
    // The hand may be there already, because that is how it opened the station.
    if (!_arms.ShowPickUpAction([=, this] { PickRes(target); })) PickRes(target);
    return;
  }
  const std::string& uid = tool->Thing()->GetUid();
  UpdateAudioData(uid);
  _arms.Disable();
  _arms.Draw(uid);
  _isUse = _arms.UseWithAlwaysAction(
      uid, [=, this] { PickRes(target); }, [this] { PlayRandomInAudio(); });
}

void PickWithItem::PickRes(const Target& target) {
  constexpr double kBackSwing = 0.25;  // seconds until the next stroke
  engine::Later(kBackSwing, [this] {
    _isUse = false;
    if (!_isCheck) _arms.Disable();  // back to what the belt holds
  });
  if (!target.Thing) return;
  if (auto* const spark = target.Thing->FindBelow<world::Spark>()) spark->Show(target.Point);
  const ThingUse use = target.Kind->Tool();
  Pick(target);
  if (use == ThingUse::None) return;
  PlayRandomOutAudio();
  _tools.Wear(_tools.Find(use));
}

PickWithAxeForGrowerStation::PickWithAxeForGrowerStation() {
  engine::Bound<core::GrowerDropMarkerClick>().Listen(this, &PickWithAxeForGrowerStation::OnMarkerClick);
}

stations::StationInstance* PickWithAxeForGrowerStation::StationOf(const engine::Object& plant) const {
  const auto* const station = plant.FindAbove<stations::UIStationComponent>();
  return station ? _stationManager.FindInstance(station->Uid) : nullptr;
}

bool PickWithAxeForGrowerStation::CheckNow() const {
  if (_helperRaycast.IsPlayerOnIsland()) return false;
  stations::StationInstance* const station = StationOf(*_helperRaycast.InView().Thing);
  return station && stations::StationManager::IsStationGrowerFull(*station);
}

void PickWithAxeForGrowerStation::Pick(const Target& target) {
  if (stations::StationInstance* const station = StationOf(*target.Thing)) _growerDrop.Fire(*station);
}

void PickWithAxeForGrowerStation::OnMarkerClick(stations::StationInstance& station) {
  for (const auto* const each : engine::World::FindAll<stations::UIStationComponent>())
    if (each->Uid == station.Uid)
      return Take({each->Owner(), each->Owner().Position() + glm::vec3(0, 1, 0),
                   _resources.Get(station.Type->Recipes.front().Uid)});
}

}  // namespace game::player
