#include "game/ui/ScrollToObject2.hpp"

#include <algorithm>

#include "engine/app/Window.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"

namespace game::ui {

COMPONENT(ScrollToObject2)

void ScrollToObject2::OnCreated() {
  _scrollRect = Owner().FindOrAdd<MyScrollRect>();
  _scrollRect->ListenEndDrag([this] { ScrollTo(GetTargetInCenter()); });
}

std::vector<engine::Rect*> ScrollToObject2::Entries() const {
  std::vector<engine::Rect*> entries;
  for (engine::Object* const child : _scrollRect->GetContent().Owner().Children())
    if (child->IsActiveItself()) entries.push_back(child->Find<engine::Rect>());
  return entries;
}

float ScrollToObject2::OffsetOf(const engine::Rect& entry) const {
  const engine::Rect& view = _scrollRect->View();
  return view.ToLocal(glm::vec2(entry.Middle()))[Axis()] - (view.From() + view.To())[Axis()] / 2;
}

int ScrollToObject2::GetTargetInCenter() const {
  const auto entries = Entries();
  const auto nearest = std::min_element(entries.begin(), entries.end(), [this](const auto* a, const auto* b) {
    return std::abs(OffsetOf(*a)) < std::abs(OffsetOf(*b));
  });
  return static_cast<int>(nearest - entries.begin());
}

void ScrollToObject2::ScrollTo(int index) {
  constexpr double kSeconds = 0.25;
  engine::Canvas::LayOutNow(_scrollRect->GetContent().Owner());  // the list may have been filled just now
  const auto entries = Entries();
  if (index < 0 || index >= static_cast<int>(entries.size())) return;
  _selected = index;
  const engine::Rect &view = _scrollRect->View(), &content = _scrollRect->GetContent();
  const glm::vec2 larger(content.Width() - view.Width(), content.Height() - view.Height());
  const float hidden = larger[Axis()], from = _scrollRect->GetPosition()[Axis()];
  const float way = hidden > 0 ? OffsetOf(*entries[index]) / hidden : 0;
  _moving.Stop();
  _moving = engine::Tween(*this)
                .Value(from, std::clamp(from + way, 0.f, 1.f), kSeconds,
                       [this](float place) {
                         glm::vec2 position(0, 1);
                         position[Axis()] = place;
                         _scrollRect->SetPosition(position);
                       })
                .RealTime()
                .Then([this] { Do(_onSelect, _selected); });
}

/// Scrolls by one entry when the wheel turns, while the pointer is over the list or the mouse is captured.
void ScrollToObject2::OnFrame() {
  const float wheel = engine::Input::Wheel();
  if (wheel == 0) return;
  const bool isOver = _scrollRect->View().Contains(engine::Input::Pointer().position);
  if (engine::Window::IsMouseCaptured() || isOver) ScrollTo(_selected + (wheel > 0 ? -1 : 1));
}

}  // namespace game::ui
