#include "game/ui/Line.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::ui {

COMPONENT(ui::Line)

void Line::Draw(float x1, float y1, float x2, float y2) {
  const glm::vec2 from(x1, y1), to(x2, y2);
  const auto* const canvas = engine::World::Find<UIHudController>();
  const glm::vec2 scale = canvas ? glm::vec2(canvas->Owner().LocalScale()) : glm::vec2(1);
  const glm::vec2 way = from - to;
  _line->SetWidth(glm::length(way / scale));
  _line->Owner().SetPosition({(from + to) / 2.f, 0});
  _line->Owner().SetLocalAngles({0, 0, glm::degrees(std::atan2(way.y, way.x))});
}

}  // namespace game::ui
