#include "game/windows/BaseDescription.hpp"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Clock.hpp"
#include "engine/input/Input.hpp"

namespace game::windows {

void BaseDescription::ShowAt(const engine::Rect& source, ui::Action onHide) {
  ui::Do(std::exchange(_onHide, std::move(onHide)));
  Owner().SetActive(true);
  Owner().MoveToLast();
  AddLifeTime();
  Place(source);
}

void BaseDescription::AddLifeTime() { _activeTime = engine::clock::Game(); }

void BaseDescription::Place(const engine::Rect& source) {
  constexpr float kGap = 22, kInside = 34, kMargin = 10;  // units
  engine::Canvas::LayOutNow(Owner());
  const engine::Object& screen = Owner();
  const glm::vec2 at = screen.ToLocal(source.Middle());
  const glm::vec2 end = screen.ToLocal(source.Owner().ToWorld({source.To(), 0}));
  const glm::vec2 half = glm::vec2(_box->Width(), _box->Height()) / 2.f, apart = end - at + half + kGap;
  const glm::vec2 room =
      glm::vec2(screen.Find<engine::Rect>()->Width(), screen.Find<engine::Rect>()->Height()) / 2.f;
  // The tooltip goes to the side of the source that faces the middle of the screen, and there as far towards
  // the middle as the source allows.
  const glm::vec2 way = -at;
  const int axis = std::abs(way.y) * half.x < std::abs(way.x) * half.y ? 0 : 1;
  const float side = way[axis] < 0 ? -1 : 1;
  glm::vec2 place = at;
  place[axis] += side * apart[axis];
  const float slide = half[1 - axis] - kInside;
  place[1 - axis] += std::clamp(way[1 - axis], -slide, slide);
  place = glm::clamp(place, glm::min(half + kMargin - room, 0.f), glm::max(room - half - kMargin, 0.f));
  _box->Owner().SetLocalPosition({place, 0});

  glm::vec2 tip = glm::clamp(at - place, -(half - kInside), half - kInside);
  tip[axis] = -side * (half[axis] - 1);
  _arrow->Owner().SetLocalPosition({tip, 0});
  _arrow->Owner().SetLocalAngles({0, 0, axis == 0 ? -90 * side : side > 0 ? 0 : 180});
}

void BaseDescription::Hide() {
  Unlisten();
  Owner().SetActive(false);
  ui::Do(std::exchange(_onHide, nullptr));
}

/// Hides the tooltip after its time, or at the next press beside it.
void BaseDescription::OnFrame() {
  const engine::Finger& pointer = engine::Input::Pointer();
  if (engine::clock::Game() > _activeTime + LIFE_TIME ||
      (pointer.wentDown && !_box->Contains(pointer.position)))
    Hide();
}

}  // namespace game::windows
