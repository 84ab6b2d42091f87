#include "game/hud/SpriteMarkerFabric.hpp"

#include "engine/scene/Template.hpp"
#include "game/core/Caster.hpp"

namespace game::hud {
namespace {

constexpr float kFarthestDot = 10, kFarthestStationDot = 4;  // metres

core::PointOnLayer::Point GroundBelow(const glm::vec3& place, engine::LayerMask ground) {
  return ground.bits ? core::PointOnLayer::Get({place.x, 100, place.z}, ground) : std::nullopt;
}

/// Where the mark stands: at the given pivot, or on the ground below it.
glm::vec3 PivotOf(const WinkMakerData& data) {
  const auto ground = data.IsCastToGetPivot ? GroundBelow(data.Pivot, data.Layer) : std::nullopt;
  return ground.value_or(data.Pivot);
}

float StickOf(const WinkMakerData& data, const glm::vec3& pivot) {
  if (!data.IsAnchorHeight) return data.Height;
  const auto ground = data.LayerPoint ? data.LayerPoint : GroundBelow(pivot, data.Layer);
  return (ground ? ground->y : 0) + data.AnchorHeight - pivot.y;
}

}  // namespace

template <class T>
T& SpriteMarkerFabric::Make(const std::string& name, engine::Object& parent, const glm::vec3& point) const {
  engine::Object* const prefab = engine::FindTemplate("Markers/" + name);
  if (!prefab || !prefab->Find<T>()) throw engine::ContentError("there is no mark " + name);
  engine::Object& view = engine::Instantiate(_scene, *prefab, &parent);
  view.SetLocalScale(1.f / parent.Scale());
  view.SetRotation({1, 0, 0, 0});
  view.SetPosition(point);
  return *view.Find<T>();
}

void SpriteMarkerFabric::SetUp(AbstractListenMarker& icon, const WinkMakerData& data,
                               std::function<void()> onClick, bool isOn) const {
  icon.SetDistance(data.DistanceDotIcon, 0);
  icon.SetIcon(data.Icon.empty() ? DefaultIcon : data.Icon);
  icon.Listen(std::move(onClick));
  icon.SetStickLength(StickOf(data, icon.Owner().Position()), data.OnMinHeightStick);
  icon.SetStick(data.IsStickOn);
  icon.ChangeOn(isOn);
}

auto SpriteMarkerFabric::Create(WinkMakerData data, std::function<void()> onClick, bool isOn) const -> Views {
  const glm::vec3 pivot = PivotOf(data);
  auto& icon = Make<SpriteMarker>("SpriteMarker", *data.Parent, pivot);
  SetUp(icon, data, std::move(onClick), isOn);
  icon.SetThrough(!data.IsNotAbowe);
  auto& dot = Make<DotMarker>("DotMarker", *data.Parent, data.IsStickOn ? pivot : icon.GetPivotPosition());
  dot.SetDistance(kFarthestDot, data.DistanceDotIcon);
  dot.SetThrough(!data.IsNotAbowe);
  dot.ChangeOn(isOn);
  return {.Icon = &icon, .Dot = &dot};
}

auto SpriteMarkerFabric::CreateStation(WinkMakerData data, std::function<void()> onClick, bool isOn,
                                       stations::StationKind stationKind) const -> Views {
  const glm::vec3 pivot = PivotOf(data);
  auto& icon = Make<StationMarker>(GetPrefab(stationKind), *data.Parent, pivot);
  SetUp(icon, data, std::move(onClick), isOn);
  auto& dot = Make<DotMarker>("DotMarker", *data.Parent, icon.GetPivotPosition());
  dot.SetDistance(kFarthestStationDot, 0);
  dot.RimEnable(false);
  dot.ChangeOn(isOn);
  return {.Icon = &icon, .Dot = &dot};
}

auto SpriteMarkerFabric::CreateDot(WinkMakerData data, std::function<void()> onClick, bool isOn,
                                   bool withPure) const -> Views {
  const glm::vec3 pivot = PivotOf(data);
  auto& listen = Make<DotListenMarker>("DotListenMarker", *data.Parent, pivot);
  listen.SetDistance(data.DistanceDotIcon, data.MinDistanceDotIcon);
  listen.SetThrough(!data.IsNotAbowe);
  listen.SetScaling();
  listen.Listen(std::move(onClick));
  listen.ChangeOn(isOn);
  return {.Dot = withPure ? &CreatePureDot(*data.Parent, pivot) : nullptr, .DotListen = &listen};
}

DotListenMarker& SpriteMarkerFabric::CreatePureDot(engine::Object& root, const glm::vec3& pivot) const {
  constexpr float kNear = 1.3f, kFar = 71;
  auto& dot = Make<DotListenMarker>("DotListenMarker", root, pivot);
  dot.SetDistance(kFar, kNear);
  dot.SetThrough(true);
  dot.SetScaling();
  dot.SeOffCollider();
  return dot;
}

}  // namespace game::hud
