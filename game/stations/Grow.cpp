#include "game/stations/Grow.hpp"

#include <cmath>
#include <utility>

#include "engine/scene/Describe.hpp"
#include "game/world/ResAnimator.hpp"
#include "game/world/ResOnIsland.hpp"

namespace game::stations {

void GrowPalm::ScaleTrunk(float scale) {
  _trunk->SetLocalScale(_startScaleTrunk * scale);
  _stump->SetLocalScale(glm::vec3(scale));
}

void GrowPalm::PositionLeaves(float height) {
  _leaves1->SetLocalPosition({0, height, 0});
  _leaves2->SetLocalPosition({0, height, 0});
}

void Grow::OnCreated() {
  for (const auto& palm : _growObject) DisableMarkerComponent(palm->Owner(), true);
}

void Grow::OnLateFrame() {
  if (!_stationProgressManager) return;
  // In small steps, since what moves is dearer to draw than what stands.
  Change(std::floor(_stationProgressManager->GetGrowProgress(Owner().Parent()) * 400) / 4);
}

void Grow::Change(float percent) {
  const bool isNew = std::exchange(_shown, percent) != percent;
  for (const auto& each : _growObject) {
    engine::Object& palm = each->Owner();
    if (percent == 0) {
      if (IsObjVisible(palm)) EnableObj(palm, false);
      continue;
    }
    if (isNew) GrowUp(*each, percent);
    if (!IsObjVisible(palm)) EnableObj(palm, true);
    if (percent >= 100) DisableMarkerComponent(palm, false);
  }
}

void Grow::GrowUp(GrowPalm& palm, float percent) {
  // The crowns unfold one after the other, nearly full-grown before the palm bears nuts.
  static const engine::Curve trunk{{{0, 0}, {50, 0.25f}, {100, 1}}};
  static const engine::Curve leaves1{{{0, 0}, {25, 0.3f}, {50, 0.4f}, {70, 0.6f}, {99, 1}}};
  static const engine::Curve leaves2{{{50, 0}, {70, 0.4f}, {99, 1}}};
  const float height = trunk.At(percent);
  palm.ScaleTrunk(height);
  palm.PositionLeaves(10 * height);
  palm.ScaleLeaves1(leaves1.At(percent));
  palm.ScaleLeaves2(leaves2.At(percent));
  palm.ScaleCoconuts(percent >= 100 ? 1 : 0);
}

void Grow::EnableObj(engine::Object& palm, bool enable) {
  auto* const animator = palm.Find<world::ResAnimator>();
  if (!animator)
    palm.SetActive(enable);
  else if (enable)
    animator->Enable();
  else
    animator->Show();
  if (enable) DisableMarkerComponent(palm, true);
}

bool Grow::IsObjVisible(const engine::Object& palm) {
  const auto* const animator = palm.Find<world::ResAnimator>();
  return animator ? animator->IsVisible() : palm.IsActive();
}

void Grow::DisableMarkerComponent(const engine::Object& palm, bool disable) {
  if (auto* const marker = palm.Find<world::ResOnIslandComponentMarker>()) marker->Disabled = disable;
}

COMPONENT(GrowPalm)
COMPONENT(Grow)

}  // namespace game::stations
