#include "game/ui/Screen.hpp"

#include <algorithm>

#include "engine/app/Window.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/scene/Describe.hpp"

namespace game::ui {

COMPONENT(ScaleTo4x3)
COMPONENT(ScaleGridTo4x3)

AspectRatio AspectRatioUtils::Aspect() { return Aspect(engine::Window::Size()); }

AspectRatio AspectRatioUtils::Aspect(const glm::ivec2& size) {
  const float ratio = static_cast<float>(std::max(size.x, size.y)) / std::min(size.x, size.y);
  constexpr std::pair<float, AspectRatio> kBelow[] = {
      {4 / 3.f, AspectRatio::R5x4},   {1.5625f, AspectRatio::R4x3}, {1.6f, AspectRatio::R25x16},
      {5 / 3.f, AspectRatio::R16x10}, {1.7f, AspectRatio::R5x3},    {16 / 9.f, AspectRatio::R17x10},
      {2.5f, AspectRatio::R18x9}};
  for (const auto& [limit, aspect] : kBelow)
    if (ratio < limit) return aspect;
  return AspectRatio::R16x9;
}

AspectRatio AspectRatioUtils::ZippedAspect() {
  switch (Aspect()) {
    case AspectRatio::R5x4:
    case AspectRatio::R4x3:
    case AspectRatio::R25x16:
      return AspectRatio::R4x3;
    default:
      return AspectRatio::R16x9;
  }
}

glm::vec2 ScreenUtils::GetPixelSize(const engine::Rect& rect) {
  const engine::Canvas* const canvas = rect.Owner().FindAbove<engine::Canvas>();
  const float pixels = canvas ? engine::Window::Size().x / canvas->Reference.x : 1;
  return glm::vec2(rect.Width(), rect.Height()) * pixels;
}

core::Area ScreenUtils::Screen(const engine::Camera& camera) {
  const glm::vec3 from = camera.ToWorld({0, 0, 1}), to = camera.ToWorld({camera.Pixels(), 1});
  return {from.x, from.y, to.x - from.x, to.y - from.y};
}

void ScaleTo4x3::OnCreated() {
  if (AspectRatioUtils::Aspect() == AspectRatio::R4x3) Owner().SetLocalScale(glm::vec3(0.88f));
}

void ScaleGridTo4x3::OnCreated() {
  if (AspectRatioUtils::Aspect() != AspectRatio::R4x3) return;
  for (engine::Layout* layout : Owner().FindAllBelow<engine::Layout>()) {
    if (layout->Kind != engine::Layout::Form::Grid) continue;
    layout->Cell.x *= _scale;
    layout->Spacing.x *= _scale;
    return;
  }
}

}  // namespace game::ui
