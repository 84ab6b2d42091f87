#include "game/player/PickWithItem.hpp"

#include "engine/app/Window.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/hud/ControlButtons.hpp"
#include "game/world/ResAnimator.hpp"

namespace game::player {

using items::ThingUse;

namespace {

bool IsHeld() {
  using engine::Input;
  return hud::UIActionButton::IsHeld ||
         (engine::Window::IsMouseCaptured() && (Input::IsHeld("E") || Input::Pointer().down));
}

}  // namespace

PickWithItem::PickWithItem() {
  engine::Bound<world::GatherIt>().Listen(this, &PickWithItem::OnGatherIt);
  engine::Bound<core::GrowerDropMarkerClick>().Listen(this, &PickWithItem::OnMarkerClick);
  engine::Bound<construction::ReplaceSignals>().Reset.Listen(this, &PickWithItem::Disable);
}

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

stations::StationInstance* PickWithItem::StationOf(const engine::Object& plant) const {
  const auto* const station = plant.FindAbove<stations::UIStationComponent>();
  return station ? _stationManager.FindInstance(station->Uid) : nullptr;
}

bool PickWithItem::Check() {
  const Target& target = _helperRaycast.InView();
  stations::StationInstance* const station = target.Thing ? StationOf(*target.Thing) : nullptr;
  _isCheck =
      target.Thing && target.Kind && (!station || stations::StationManager::IsStationGrowerFull(*station));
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

bool PickWithItem::RequireTool(ThingUse use) const {
  if (_tools.Find(use)) return true;
  _alertsShow.Fire("No" + std::string(engine::NameOf(use)));
  return false;
}

void PickWithItem::Act(const items::Item*) {
  const ThingUse tool = ItemForPick();
  if (!_isUse && (tool == ThingUse::None || RequireTool(tool))) Take(_helperRaycast.InView());
}

void PickWithItem::OnGatherIt(engine::Object& thing) {
  const auto* const marker = thing.Find<world::ResOnIslandComponentMarker>();
  const auto* const collider = thing.Find<engine::Collider>();
  const auto* const camera = engine::Camera::Main();
  if (!marker || !collider || !camera) return;
  Take({thing, collider->ClosestPoint(camera->Owner().Position()), _resources.Get(marker->Type)});
}

void PickWithItem::OnMarkerClick(stations::StationInstance& station) {
  const world::Res* const kind = _resources.Get(station.Type->Recipes.front().Uid);
  if (!kind || (kind->Tool() != ThingUse::None && !RequireTool(kind->Tool()))) return;
  for (const auto* const each : engine::World::FindAll<stations::UIStationComponent>())
    if (each->Uid == station.Uid)
      return Take({each->Owner(), each->Owner().Position() + glm::vec3(0, 1, 0), kind});
}

void PickWithItem::Take(const Target& target) {
  const ThingUse use = target.Kind ? target.Kind->Tool() : ThingUse::NonThing;
  if (_isUse || !target.Thing) return;
  if (use == ThingUse::None) {
    // `ShowPickUpAction` is false when the hand reaches out already, as it does to open a station.
    if (!_arms.ShowPickUpAction([=, this] { PickRes(target); })) PickRes(target);
    return;
  }
  const items::Cell* const tool = _tools.Find(use);
  if (!tool) return;
  const std::string& uid = tool->Thing()->GetUid();
  UpdateAudioData(uid);
  _arms.Disable();
  _arms.Draw(uid);
  _isUse = _arms.UseWithAlwaysAction(
      uid, [=, this] { PickRes(target); }, [this] { PlayRandomInAudio(); });
}

void PickWithItem::PickRes(const Target& target) {
  constexpr double kBackSwing = 0.25;  // seconds until the next stroke
  engine::Later(kBackSwing, [this, use = target.Kind->Tool()] {
    _isUse = false;
    if (!_isCheck)
      _arms.Disable();  // back to what the belt holds
    else if (use != ThingUse::None && !_tools.Find(use))
      _arms.DisableCurrentObject();  // the tool broke
    else if (RepeatsWhileHeld() && IsHeld())
      Act(nullptr);
  });
  if (!target.Thing) return;
  if (auto* const spark = target.Thing->FindBelow<world::Spark>()) spark->Show(target.Point);
  if (stations::StationInstance* const station = StationOf(*target.Thing))
    _growerDrop.Fire(*station);
  else
    _pickaxeHit.Fire(*target.Thing);
  if (target.Kind->Tool() == ThingUse::None) return;
  PlayRandomOutAudio();
  _tools.ReduceDurability(_tools.Find(target.Kind->Tool()));
}

}  // namespace game::player
