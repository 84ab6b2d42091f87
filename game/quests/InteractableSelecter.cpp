#include "game/quests/InteractableSelecter.hpp"

#include "engine/scene/Describe.hpp"

namespace game::quests {

COMPONENT(InteractableSelecter)

void InteractableSelecter::Select(InteractableComponent& target, const std::string& text) {
  _target = target;
  _caption->SetActive(!text.empty());
  _text->SetText(text);
  Owner().SetActive(true);
}

void InteractableSelecter::Deselect() {
  _target = nullptr;
  Owner().SetActive(false);
}

void InteractableSelecter::OnLateFrame() {
  const auto* const rect = _target ? _target->Owner().Find<engine::Rect>() : nullptr;
  if (!rect || !_target->Owner().IsActive()) return Deselect();
  const auto* const look = _target->Owner().Find<engine::Group>();
  Owner().FindOrAdd<engine::Group>().Alpha = look ? look->Alpha : 1;  // a mouse has no use for some buttons
  constexpr float kMargin = 10, kAway = 24;
  const auto* const screen = Owner().Find<engine::Rect>();
  const glm::vec3 middle = rect->Middle();
  const float scale = rect->Owner().Scale().x / Owner().Scale().x;
  const glm::vec2 size(rect->Width() * scale, rect->Height() * scale);
  _frame->Owner().SetPosition(middle);
  _frame->SetSize(size + kMargin);
  // The hand and the word stand on the side where there is room.
  const bool isRight = middle.x > screen->Middle().x, isTop = middle.y > screen->Middle().y;
  const glm::vec2 side(isRight ? -1 : 1, isTop ? -1 : 1);
  const glm::vec2 corner = _frame->GetPosition() + side * size * 0.5f;
  _finger->SetPosition(corner + side * kAway);
  _finger->Owner().SetLocalScale({side.x, -side.y, 1});
  _caption->Find<engine::Rect>()->SetPivot({isRight ? 1 : 0, isTop ? 1 : 0});
  _caption->Find<engine::Rect>()->SetPosition(corner + side * (kAway * 3));
}

}  // namespace game::quests
