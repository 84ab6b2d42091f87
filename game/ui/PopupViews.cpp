#include "game/ui/PopupViews.hpp"

#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::ui {

COMPONENT(UIPopupWindow1Button)
COMPONENT(UIPopupWindow2Buttons)
COMPONENT(UIInfoWindowNoAdv)
COMPONENT(UIGoToStatusStoragePopup)

void UIPopupWindow1Button::Show() {
  Owner().SetActive(true);
  if (auto* animator = Owner().Find<engine::Animator>()) animator->SetTrigger("Show");
}

void UIPopupWindow1Button::Listen(const Action& onClose, const Action& onOk) {
  if (_close) ListenToClose(onClose);
  if (_ok) ListenTo(_ok, onOk);
}

void UIPopupWindow1Button::ShowButtons(bool ok, bool close) {
  SceneObjectHelpers::SetActive(_ok, ok);
  SceneObjectHelpers::SetActive(_close, close);
}

void UIPopupWindow2Buttons::Listen(const Action& onClose, const Action& onCancel, const Action& onOk) {
  ListenToClose(onClose);
  ListenTo(_cancel, onCancel);
  ListenTo(_ok, onOk);
}

void UIInfoWindowNoAdv::Listen(const Action& onOk, const Action& onClose) {
  ListenToClose(onClose);
  ListenTo(_okButton, onOk);
}

void UIGoToStatusStoragePopup::Listen(const Action& onOk, const Action& onClose) {
  ListenToClose(onClose);
  ListenTo(_okButton, onOk);
}

void UIGoToStatusStoragePopup::Refresh(const std::string& header, const std::string& description,
                                       const std::string& button) {
  _header->SetText(header);
  _description->SetText(description);
  _buttonText->SetText(button);
}

}  // namespace game::ui
