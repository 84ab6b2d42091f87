#include "game/ui/QuestButton.hpp"

#include <algorithm>

#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"

namespace game::ui {

COMPONENT(UIQuestButton)
COMPONENT(AnimatorShow)

void UIQuestButton::OnCreated() {
  if (!_animator) _animator = Owner().Find<engine::Animator>();
}

void UIQuestButton::Show(const std::string& uid, const std::string&) {
  Uid = uid;
  if (_description) _description->SetName(uid);
  Active();
}

void UIQuestButton::Active() {
  Owner().SetActive(true);
  SetClosed(false);
}

void UIQuestButton::Deactivate() {
  Owner().SetActive(false);
  SetClosed(true);
}

void UIQuestButton::SetClosed(bool b) {
  _close = b;
  _animator->SetBool("Close", b);
}

void UIQuestButton::SetMarked(bool b) {
  _marked = b;
  _animator->SetBool("Marked", b);
}

void UIQuestButton::Highlight() {
  SetMarked(true);
  _highlight = true;
}

void UIQuestButton::Shade() {
  _highlight = false;
  SetMarked(false);
}

void UIQuestButton::OnPointerDown(engine::PointerEvent& event) {
  UISimpleButton::OnPointerDown(event);
  SetMarked(false);
}

void UIQuestButton::OnFrame() {
  if (!std::exchange(_visible, true)) {
    _animator->SetBool("Close", _close);
    _animator->SetBool("Marked", _marked);
    _animator->Play(_state, _normTime);
  }
  SaveState();
}

void UIQuestButton::SaveState() {
  const auto state = _animator->State();
  _state = state.Name;
  _normTime = state.Part;
}

void UIQuestButton::OnDisabled() {
  UISimpleButton::OnDisabled();
  _visible = false;
}

void AnimatorShow::Inject(core::ObserverManager& observerManager) {
  if (_state) _state->Update.Leave(this, &AnimatorShow::OnQuest);
  _state = core::kStartedQuest.Read(observerManager);
  _state->Update.Listen(this, &AnimatorShow::OnQuest);
}

void AnimatorShow::OnQuest(const std::string& uid) {
  _show = std::find(Uids.begin(), Uids.end(), uid) != Uids.end();
  if (_show) Owner().Find<engine::Animator>()->SetTrigger("Show");
}

void AnimatorShow::OnEnabled() {
  if (_show) engine::Later(*this, 0, [this] { Owner().Find<engine::Animator>()->SetTrigger("Show"); });
}

}  // namespace game::ui
