#include "game/quests/InteractableSelecter.hpp"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/interface/Pointer.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/ui/Buttons.hpp"

namespace game::quests {
namespace {

/// Whether a press at `point` would reach something else than the target.
bool IsCovered(const engine::Object& target, const glm::vec2& point) {
  for (const engine::Object* const control : engine::Pointer::ControlsAt(point)) {
    if (control->IsBelow(target) || target.IsBelow(*control)) return false;
    if (!engine::Pointer::LetsThrough(*control)) return true;
  }
  return false;
}

bool IsOverButton(const glm::vec2& point) {
  const std::vector<engine::Object*> controls = engine::Pointer::ControlsAt(point);
  return !controls.empty() &&
         (controls.front()->FindAbove<engine::Button>() || controls.front()->FindAbove<ui::UISimpleButton>());
}

bool IsOverText(const glm::vec2& point) {
  return std::ranges::any_of(engine::World::FindAll<engine::Label>(), [&](const engine::Label* label) {
    const auto* const rect = label->Owner().Find<engine::Rect>();
    if (!rect || label->GetText().empty()) return false;
    const glm::vec2 place = rect->ToLocal(point) - label->LayoutStart(), size = label->GetLayout().size;
    return place.x >= 0 && place.x <= size.x && place.y <= 0 && place.y >= -size.y;
  });
}

bool IsOnScreen(const glm::vec2& point) {
  const glm::vec2 size = engine::Window::Size();
  return point.x >= 0 && point.y >= 0 && point.x < size.x && point.y < size.y;
}

/// The direction from the frame to the middle of the screen, where there is more room: 1 or -1 along each
/// axis.
glm::vec2 Inward(const engine::Rect& frame, const engine::Rect& screen) {
  const glm::vec3 way = screen.Middle() - frame.Middle();
  return {way.x < 0 ? -1 : 1, way.y < 0 ? -1 : 1};
}

/// How much of a hand's palm hides buttons or texts, or is out of sight.
int CountHidden(const glm::vec2& palm, float scale) {
  constexpr float kHalf = 18;
  int hidden = 0;
  for (const glm::vec2& aside : {glm::vec2(0), {-1, -1}, {-1, 1}, {1, -1}, {1, 1}}) {
    const glm::vec2 point = palm + aside * kHalf * scale;
    hidden += !IsOnScreen(point) || IsOverButton(point) || IsOverText(point);
  }
  return hidden;
}

/// The key that does the same as the button; "" while the mouse can press it.
std::string KeyOf(const engine::Object& target) {
  const auto* const key = engine::Window::IsMouseCaptured() ? target.FindBelow<ui::KeyLabel>() : nullptr;
  return key ? key->Key() : "";
}

}  // namespace

COMPONENT(InteractableSelecter)

void InteractableSelecter::Select(IInteractableComponent& target, const std::string& text) {
  _end.Stop();
  _target = target;
  _side = {0, 0};
  _nextLook = 0;
  Settle();
  _circleObject->SetActive(target.Type() == InteractableViewType::Circle);
  _squareObject->SetActive(target.Type() == InteractableViewType::Square);
  _roundSquareObject->SetActive(target.Type() == InteractableViewType::RoundSquare);
  _shadow->SetActive(target.WithShadow());
  _text->SetText(text);
  Owner().FindOrAdd<engine::Group>().Alpha = 0;
  Owner().SetActive(true);
}

/// Hides the pointer for a moment, such as while a window closes.
void InteractableSelecter::Settle() {
  constexpr double kSeconds = 0.2;
  _start = engine::clock::Real() + kSeconds;
}

void InteractableSelecter::SelectForTime(IInteractableComponent& target, double seconds) {
  Select(target, "");
  _end = engine::Later(*this, seconds, [this] { Deselect(); }).RealTime();
}

void InteractableSelecter::Deselect() {
  _end.Stop();
  _target = nullptr;
  Owner().SetActive(false);
}

void InteractableSelecter::SetScrollRectsStill(bool still) {
  if (still)
    for (engine::ScrollArea* const area : engine::World::FindAll<engine::ScrollArea>())
      if (area->IsUpright()) _still.emplace_back(area);
  for (engine::ScrollArea* const area : _still)
    if (area) area->SetScrolls(area->IsSideways(), !still);
  if (!still) _still.clear();
}

void InteractableSelecter::OnLateFrame() {
  const auto* const rect = _target ? _target->Owner().Find<engine::Rect>() : nullptr;
  if (!rect || !_target->Owner().IsActive()) return Deselect();
  const auto* const look = _target->Owner().Find<engine::Group>();
  const bool isByMouse = look && look->Alpha == 0 && !look->TakesPointer;
  ShowClick(isByMouse);
  ShowKey(isByMouse ? "" : KeyOf(_target->Owner()));
  if (!isByMouse && IsCovered(_target->Owner(), rect->Middle())) Settle();
  float& alpha = Owner().FindOrAdd<engine::Group>().Alpha;
  if (!_isVisible || engine::clock::Real() < _start) {
    alpha = 0;
    return;
  }
  if (isByMouse) {
    alpha = engine::Window::IsMouseCaptured() ? 1 : 0;
    return;
  }
  alpha = look ? look->Alpha : 1;
  Surround(*rect);
}

void InteractableSelecter::ShowClick(bool isByMouse) {
  _click->SetActive(isByMouse);
  _frame->Owner().SetActive(!isByMouse);
  _finger->Owner().SetActive(!isByMouse);
  const bool isCaptioned = !isByMouse && !_text->GetText().empty();
  _caption->SetActive(isCaptioned);
  _line->Owner().SetActive(isCaptioned);
}

void InteractableSelecter::ShowKey(const std::string& key) {
  if (_key->Owner().IsActive() == key.empty()) _nextLook = 0;  // a key needs another place than a hand
  _key->Owner().SetActive(!key.empty());
  if (key.empty()) return;
  _finger->Owner().SetActive(false);
  _keyLabel->Set(key);
}

/// Puts the frame around the target, and hand and text where there is room and they hide the least.
void InteractableSelecter::Surround(const engine::Rect& rect) {
  constexpr float kMargin = 10;
  const bool isDue = engine::clock::Real() >= _nextLook;
  if (isDue) engine::Canvas::LayOutNow(rect.Owner().FindAbove<engine::Canvas>()->Owner());
  const glm::vec3 middle = rect.Middle();
  const float scale = rect.Owner().Scale().x / Owner().Scale().x;
  const glm::vec2 size(rect.Width() * scale, rect.Height() * scale);
  _frame->Owner().SetPosition(middle);
  _frame->SetSize(size + kMargin);
  if (isDue) {
    constexpr double kAgain = 0.2;  // seconds
    _nextLook = engine::clock::Real() + kAgain;
    _key->Owner().IsActive() ? PlaceKey(size) : ChooseSide(size);
  }
  ShowFingerAt(size, _side);
}

/// Puts the key on the side of the target where it hides the least.
void InteractableSelecter::PlaceKey(const glm::vec2& size) {
  constexpr float kBeside = 23;
  int least = std::numeric_limits<int>::max();
  glm::vec2 best(0);
  for (const glm::vec2& side : {glm::vec2(-1, 0), {0, 1}, {0, -1}, {1, 0}}) {
    const glm::vec2 place = _frame->GetPosition() + side * (size * 0.5f + kBeside);
    _key->SetPosition(place);
    const int hidden = CountHidden(_key->Middle(), Owner().Scale().x);
    if (hidden >= least) continue;
    least = hidden;
    best = place;
  }
  _key->SetPosition(best);
}

/// Chooses the hand's side of the target. The hand stays where it is unless another side hides clearly less.
void InteractableSelecter::ChooseSide(const glm::vec2& size) {
  const glm::vec2 inward = Inward(*_frame, *Owner().Find<engine::Rect>());
  constexpr float kPalm = 10;  // below the middle of the hand's picture
  constexpr int kJump = 2;     // a change of side counts like so many hidden points
  int least = std::numeric_limits<int>::max();
  const glm::vec2 last = _side;
  for (const glm::vec2& side :
       {last, inward, inward * glm::vec2(1, -1), inward * glm::vec2(-1, 1), -inward}) {
    if (side.x == 0) continue;  // the hand has no side yet
    ShowFingerAt(size, side);
    const float scale = Owner().Scale().x;
    const glm::vec2 palm = glm::vec2(_finger->Middle()) + glm::vec2(0, side.y * kPalm * scale);
    const int hidden = CountHidden(palm, scale) + (side == last ? 0 : kJump);
    if (hidden >= least) continue;
    least = hidden;
    _side = side;
  }
}

void InteractableSelecter::ShowFingerAt(const glm::vec2& size, const glm::vec2& side) {
  constexpr glm::vec2 kFromTip(-6, 18);  // so that the tip lies on the target, also on a round one
  constexpr float kAway = 72;            // distance of the text, past the finger
  const glm::vec2 middle = _frame->GetPosition();
  _finger->SetPosition(middle + side * (size * 0.5f + kFromTip));
  _finger->Owner().SetLocalScale({side.x, -side.y, 1});
  const glm::vec2 inward = Inward(*_frame, *Owner().Find<engine::Rect>());
  auto& caption = *_caption->Find<engine::Rect>();
  caption.SetPivot({inward.x < 0 ? 1 : 0, inward.y < 0 ? 1 : 0});
  caption.SetPosition(middle + inward * (size * 0.5f + kAway));
  DrawLine(middle + glm::vec2(inward.x * size.x * 0.5f, 0), caption.GetPosition());
}

void InteractableSelecter::DrawLine(const glm::vec2& from, const glm::vec2& to) {
  const glm::vec2 way = to - from;
  _line->SetPosition(from);
  _line->SetWidth(glm::length(way));
  _line->Owner().SetLocalAngles({0, 0, glm::degrees(std::atan2(way.y, way.x))});
}

}  // namespace game::quests
