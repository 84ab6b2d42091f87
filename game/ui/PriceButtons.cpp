#include "game/ui/PriceButtons.hpp"

#include <stdexcept>

#include "engine/base/Clock.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::ui {

COMPONENT(ButtonWithCost)
COMPONENT(UIVideoButton)
COMPONENT(ButtonWithWaitTimer)
COMPONENT(UIDublonView)

void ButtonWithCost::SetType(CostType type, int cost) {
  SceneObjectHelpers::SetActive(_freeView, type == CostType::Free);
  SceneObjectHelpers::SetActive(_videoView, type == CostType::Video);
  SceneObjectHelpers::SetActive(_dublonView, type == CostType::Dublon);
  _cost->SetText(std::to_string(cost));
  _type = type;
}

void ButtonWithCost::SetType(int cost) { SetType(static_cast<CostType>(std::min(cost, 1)), cost); }

void UIVideoButton::Initialize(ButtonType type) {
  if (type == ButtonType::None) throw std::invalid_argument("Неправильный тип данных");
  SceneObjectHelpers::SetActive(_videoButton, type == ButtonType::Video);
  SceneObjectHelpers::SetActive(_dublonsButton, type == ButtonType::Dublons);
  SceneObjectHelpers::SetActive(_noInternetButton, type == ButtonType::NoInternet);
}

void UIVideoButton::SetCost(int cost) { _costText->SetText(std::to_string(cost)); }

void ButtonWithWaitTimer::Click() {
  if (!_enabled) return;
  SetTimer();
  UISimpleButton::Click();
}

void ButtonWithWaitTimer::SetTimer() {
  _enabled = false;
  _timerCounter = engine::clock::Real() + _timer;
  Show();
}

void ButtonWithWaitTimer::Show() { SceneObjectHelpers::ShowEither(_enabledState, _disabledState, _enabled); }

void ButtonWithWaitTimer::OnFrame() {
  if (_enabled || ++_pauseUpdate < 30) return;
  _pauseUpdate = 0;
  const int left = static_cast<int>(_timerCounter - engine::clock::Real());
  if (left < 1) {
    _enabled = true;
    Show();
  } else if (_timerText) {
    _timerText->SetText(std::to_string(left));
  }
}

void UIDublonView::OnCreated() {
  if (!_animator) _animator = Owner().Find<engine::Animator>();
}
void UIDublonView::Show() {
  _animator->SetBool("IsEnabled", true);
  _animator->SetTrigger("Show");
}
void UIDublonView::Hide() { _animator->SetTrigger("Hide"); }
void UIDublonView::SetDublon(int count) { _dublonCount->SetText(std::to_string(count)); }

}  // namespace game::ui
