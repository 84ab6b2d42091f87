#include "game/ui/Rewards.hpp"

#include "engine/base/Text.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::ui {

COMPONENT(UIHintSlot)
COMPONENT(UIIslandRewardCell)
COMPONENT(UIQuestReward)
COMPONENT(UIIconAcpected)
COMPONENT(UISimpleInteractableButton)

void UIHintSlot::OnCreated() {
  if (!_animator) _animator = Owner().Find<engine::Animator>();
}

void UIHintSlot::Show(int count, const std::string& icon) {
  _text->SetText("+" + std::to_string(count));
  UISupport::SetSprite(_icon, icon);
  UISupport::SetSprite(_outline, icon);
  _animator->SetTrigger("Show");
}

void UIHintSlot::Show(int count, const std::string& icon, const std::string& name) {
  _text->SetText("+" + std::to_string(count) + " " + engine::Lower(name));
  if (_updateGrid) engine::Canvas::LayOutNow(*_updateGrid);
  UISupport::SetSprite(_icon, icon);
  _animator->SetTrigger("Show");
}

void UIIslandRewardCell::Set(const std::string& icon, const std::string& amount) {
  UISupport::SetSprite(_image, icon);
  _count->SetText(amount);
}

void UIQuestReward::Set(const std::string& icon, int count) {
  UISupport::SetSprite(_icon, icon);
  Set(count);
}
void UIQuestReward::Set(int count) { _count->SetText(std::to_string(count)); }

void UIIconAcpected::Set(const std::string& value) { UISupport::SetSprite(_icon, value); }
void UIIconAcpected::Alpha(float alpha) { Owner().FindOrAdd<engine::Group>().Alpha = alpha; }

void UISimpleInteractableButton::SetSpriteActive() {
  Owner().Find<engine::Image>()->SetSprite(mActiveSprite);
}
void UISimpleInteractableButton::SetSpriteDeactive() {
  Owner().Find<engine::Image>()->SetSprite(mDeactiveSprite);
}

}  // namespace game::ui
