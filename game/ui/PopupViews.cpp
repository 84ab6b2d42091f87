#include "game/ui/PopupViews.hpp"

#include "engine/app/Device.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"

namespace game::ui {

COMPONENT(UIPopupWindow1Button)
COMPONENT(UIPopupWindow2Buttons)
COMPONENT(UIExitFromGameView)
COMPONENT(YesNoPopup)
COMPONENT(UIInfoWindowNoAdv)
COMPONENT(UIGoToStatusStoragePopup)
COMPONENT(UIPrivacyUpdateView)

void UIPopupWindow1Button::Show() {
  Owner().SetActive(true);
  if (auto* animator = Owner().Find<engine::Animator>()) animator->SetTrigger("Show");
}

void UIPopupWindow1Button::Listen(Action onClose, Action onOk) {
  if (_close) {
    _close->Listen(onClose);
    ListenClose(std::move(onClose));
  }
  if (_ok) _ok->Listen(std::move(onOk));
}

void UIPopupWindow1Button::Unlisten() {
  if (_close) _close->Unlisten();
  if (_ok) _ok->Unlisten();
}

void UIPopupWindow1Button::ShowButtons(bool ok, bool close) {
  SceneObjectHelpers::SetActive(_ok, ok);
  SceneObjectHelpers::SetActive(_close, close);
}

void UIPopupWindow2Buttons::Listen(Action onClose, Action onCancel, Action onOk) {
  _close->Listen(onClose);
  ListenClose(std::move(onClose));
  _cancel->Listen(std::move(onCancel));
  _ok->Listen(std::move(onOk));
}

void UIPopupWindow2Buttons::Unlisten() {
  _close->Unlisten();
  _cancel->Unlisten();
  _ok->Unlisten();
}

void UIExitFromGameView::Listen(Action onClose, Action onCancel, Action onOk) {
  UIPopupWindow2Buttons::Listen(std::move(onClose), std::move(onCancel), std::move(onOk));
  Owner().MoveToLast();
}

void UIExitFromGameView::QuitGame() { engine::device::Quit(); }

void YesNoPopup::Listen(const Action& onYes, const Action& onNo) {
  _closeButton->Listen(onNo);
  _noButton->Listen(onNo);
  ListenClose(onNo);
  _yesButton->Listen(onYes);
}

void YesNoPopup::Unlisten() {
  _closeButton->Unlisten();
  _noButton->Unlisten();
  _yesButton->Unlisten();
}

void YesNoPopup::Refresh(const std::string& description, const std::string& header) {
  _description->SetText(description);
  _header->SetText(engine::Upper(header));
}

void YesNoPopup::SetGreen(const UISimpleButton& button, bool isGreen) {
  UISupport::SetSprite(button.Owner().Find<engine::Image>(), isGreen ? "GreenButton" : "GrayInactive2");
}

void UIInfoWindowNoAdv::Listen(Action onOk, const Action& onClose) {
  _okButton->Listen(std::move(onOk));
  _closeButton->Listen(onClose);
  ListenClose(onClose);
}

void UIInfoWindowNoAdv::Unlisten() {
  _okButton->Unlisten();
  _closeButton->Unlisten();
}

void UIGoToStatusStoragePopup::Listen(Action onOk, const Action& onClose) {
  _okButton->Listen(std::move(onOk));
  _closeButton->Listen(onClose);
  ListenClose(onClose);
}

void UIGoToStatusStoragePopup::Unlisten() {
  _okButton->Unlisten();
  _closeButton->Unlisten();
}

void UIGoToStatusStoragePopup::Refresh(const std::string& header, const std::string& description,
                                       const std::string& button) {
  _header->SetText(header);
  _description->SetText(description);
  _buttonText->SetText(button);
}

void UIPrivacyUpdateView::Listen(Action onAccept, Action onMore) {
  _accept->Listen(std::move(onAccept));
  _more->Listen(std::move(onMore));
}

void UIPrivacyUpdateView::Unlisten() {
  _accept->Unlisten();
  _more->Unlisten();
}

}  // namespace game::ui
