/*
 * Lists the pixel areas that large, unfaded graphics cover on the screen. Enabled components stand
 * in one shared list, and Areas asks them through Hides, which leaves out what is turned, too
 * small, or not whole according to the parents up to the canvas.
 */
#include "engine/interface/Opaque.hpp"

#include "engine/app/Window.hpp"
#include "engine/interface/Roles.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Opaque)

namespace {

std::vector<const Opaque*> opaque;

}  // namespace

void Opaque::OnEnabled() { opaque.push_back(this); }
// The list holds plain pointers, so a component has to leave it before it goes away.
void Opaque::OnDisabled() { std::erase(opaque, this); }

std::vector<Covered> Opaque::Areas() {
  std::vector<Covered> areas;
  for (const Opaque* each : opaque)
    if (const auto area = each->Hides()) areas.push_back(*area);
  return areas;
}

/// Whether the graphic is on the screen, and neither faded nor inside a mask.
bool Opaque::IsWhole() const {
  const Graphic* const graphic = Roles(Owner()).graphic;
  if (!_isPlaced || !graphic || graphic->Color.a < 1) return false;
  for (const Object* each = &Owner(); each; each = each->Parent()) {
    const Roles roles(*each);
    if (roles.mask || (roles.group && roles.group->Alpha < 1)) return false;
    if (roles.canvas) return roles.canvas->Where == Canvas::Place::Screen;
  }
  return false;
}

std::optional<Covered> Opaque::Hides() const {
  const Rect* const rect = Roles(Owner()).rect;
  const glm::mat4& place = Owner().Matrix();
  // A turned or mirrored rectangle can't be told by two corners in pixels.
  const bool isUpright = std::abs(place[0].y) < 1e-4f && place[0].x > 0 && place[1].y > 0;
  if (!rect || !isUpright || !IsWhole()) return std::nullopt;
  constexpr float kWorth = 0.1f;  // part of the screen; smaller areas are left out
  const glm::vec2 pixels = Window::Size();
  const auto pixel = [&](const glm::vec2& at) {
    return glm::clamp(glm::vec2(place * glm::vec4(at, 0, 1)), glm::vec2(0), pixels);
  };
  // Rounds inwards, as pixels at the border are covered in part: 10.3 to 99.8 becomes 11 to 99.
  const glm::ivec2 from = glm::ceil(pixel(rect->From() + Rim)), to = glm::floor(pixel(rect->To() - Rim));
  const Covered area{from, glm::max(to - from, 0), &Owner()};
  const bool isLarge = area.size.x * area.size.y > kWorth * pixels.x * pixels.y;
  return isLarge ? std::optional(area) : std::nullopt;
}

}  // namespace engine
