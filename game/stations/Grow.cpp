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

void Grow::OnCreated() {
  for (size_t index = 0; index < _growObject.size(); ++index) DisableMarkerComponent(index, true);
}

void Grow::OnLateFrame() {
  if (!_stationProgressManager) return;
  // In steps of a quarter percent, because a model that changes in every frame is slower to draw.
  Change(std::floor(_stationProgressManager->GetGrowProgress(Owner().Parent()) * 400) / 4);
}

void Grow::Change(float percent) {
  const bool isNew = std::exchange(_shown, percent) != percent;
  if (percent == 0) return DisableAll();
  for (size_t index = 0; index < _growObject.size(); ++index) {
    if (isNew) GrowUp(*_growObject[index], percent);
    if (!IsObjVisible(index)) EnableObj(index, true);
    if (percent >= 100) DisableMarkerComponent(index, false);
  }
}

void Grow::DisableAll() {
  for (size_t index = 0; index < _growObject.size(); ++index)
    if (IsObjVisible(index)) EnableObj(index, false);
}

void Grow::GrowUp(GrowPalm& palm, float percent) {
  // The second crown begins at half the time. Both are full-grown just before the nuts appear.
  static const engine::Curve trunk{{{0, 0}, {50, 0.25f}, {100, 1}}};
  static const engine::Curve leaves1{{{0, 0}, {25, 0.3f}, {50, 0.4f}, {70, 0.6f}, {99, 1}}};
  static const engine::Curve leaves2{{{50, 0}, {70, 0.4f}, {99, 1}}};
  const float height = trunk.At(percent);
  palm.ScaleTrunk(height);
  palm.PositionLeaves1(10 * height);
  palm.PositionLeaves2(10 * height);
  palm.ScaleLeaves1(leaves1.At(percent));
  palm.ScaleLeaves2(leaves2.At(percent));
  palm.ScaleCoconuts(percent >= 100 ? 1 : 0);
}

void Grow::EnableObj(size_t index, bool enable) {
  engine::Object& palm = _growObject[index]->Owner();
  auto* const animator = palm.Find<world::ResAnimator>();
  if (!animator)
    palm.SetActive(enable);
  else if (enable)
    animator->Enable();
  else
    animator->Show();
  if (enable) DisableMarkerComponent(index, true);
}

bool Grow::IsObjVisible(size_t index) const {
  const engine::Object& palm = _growObject[index]->Owner();
  const auto* const animator = palm.Find<world::ResAnimator>();
  return animator ? animator->IsVisible() : palm.IsActive();
}

void Grow::DisableMarkerComponent(size_t index, bool disable) {
  const engine::Object& palm = _growObject[index]->Owner();
  if (auto* const marker = palm.Find<world::ResOnIslandComponentMarker>()) marker->Disabled = disable;
}

COMPONENT(GrowPalm)
COMPONENT(Grow)

}  // namespace game::stations
