// Tells where the map's buttons to enter a place or to hurry lie on signs, under other buttons or over the
// edge of the screen. Draws how boats would sail.
#include "engine/app/Script.hpp"
#include "engine/app/Window.hpp"
#include "engine/scene/World.hpp"
#include "game/map/PathMaker.hpp"
#include "game/map/PinPanel.hpp"

namespace map_scripts {

using namespace game;

bool IsOn(const map::Area& one, const map::Area& other) {
  const glm::vec2 common = glm::min(one.to, other.to) - glm::max(one.from, other.from);
  return common.x > 1 && common.y > 1;
}

const engine::script::Report kCovered("covered", [] {
  std::string text;
  for (const map::PinPanel* const pins : engine::World::FindAll<map::PinPanel>())
    for (const map::UIPin* const button : {&pins->Enter(), &pins->SpeedUp()}) {
      if (!button->Owner().IsActive()) continue;
      const std::string name = button->Owner().Name();
      const map::Area area = button->Shown(), screen{{0, 0}, engine::Window::Size()};
      const bool isWhole = glm::clamp(area.from, screen.from, screen.to) == area.from &&
                           glm::clamp(area.to, screen.from, screen.to) == area.to;
      if (IsOn(area, screen) && !isWhole) text += name + " lies over the edge\n";
      for (const map::UIPin* const sign : pins->Owner().FindAllBelow<map::UIPin>())
        if (sign != button && IsOn(button->Shown(), sign->Shown()))
          text += name + " lies on " + sign->Owner().Name() + "\n";
      for (const auto* const other : pins->Owner().Parent()->FindAllBelow<ui::UISimpleButton>())
        if (!other->Owner().IsBelow(pins->Owner()) && IsOn(button->Shown(), map::AreaOf(other->Owner())))
          text += name + " lies under " + other->Owner().Name() + "\n";
    }
  return text;
});

// `courses` draws the ways between all islands and anchors, `courses 3` those from island 3.
const engine::script::Command kCourses("courses [ISLAND]", [](std::optional<int> island) {
  auto* const maker = engine::World::Find<map::PathMaker>();
  if (!maker) throw engine::script::Failure("the map to be open", "none");
  if (island)
    maker->StartToAll({core::MapPointType::Island, *island});
  else
    maker->AllToAll();
});

}  // namespace map_scripts
