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

void UIPopupWindow1Button::Listen(const Action& onClose, const Action& onOk) {
  if (_close) HearClose(onClose);
  if (_ok) Hear(_ok, onOk);
}

void UIPopupWindow1Button::ShowButtons(bool ok, bool close) {
  SceneObjectHelpers::SetActive(_ok, ok);
  SceneObjectHelpers::SetActive(_close, close);
}

void UIPopupWindow2Buttons::Listen(const Action& onClose, const Action& onCancel, const Action& onOk) {
  HearClose(onClose);
  Hear(_cancel, onCancel);
  Hear(_ok, onOk);
}

void UIExitFromGameView::Listen(const Action& onClose, const Action& onCancel, const Action& onOk) {
  UIPopupWindow2Buttons::Listen(onClose, onCancel, onOk);
  Owner().MoveToLast();
}

void UIExitFromGameView::QuitGame() { engine::device::Quit(); }

void YesNoPopup::Listen(const Action& onYes, const Action& onNo) {
  HearClose(onNo);
  Hear(_noButton, onNo);
  Hear(_yesButton, onYes);
}

void YesNoPopup::Refresh(const std::string& description, const std::string& header) {
  _description->SetText(description);
  _header->SetText(engine::Upper(header));
}

void YesNoPopup::SetGrayButtons(bool isGrayIcons) {
  _isYesGray = isGrayIcons;
  SetGreen(*_yesButton, !isGrayIcons);
}

void YesNoPopup::SetGreen(const UISimpleButton& button, bool isGreen) {
  UISupport::SetSprite(button.Owner().Find<engine::Image>(), isGreen ? "GreenButton" : "GrayInactive2");
}

void UIInfoWindowNoAdv::Listen(const Action& onOk, const Action& onClose) {
  HearClose(onClose);
  Hear(_okButton, onOk);
}

void UIGoToStatusStoragePopup::Listen(const Action& onOk, const Action& onClose) {
  HearClose(onClose);
  Hear(_okButton, onOk);
}

void UIGoToStatusStoragePopup::Refresh(const std::string& header, const std::string& description,
                                       const std::string& button) {
  _header->SetText(header);
  _description->SetText(description);
  _buttonText->SetText(button);
}

void UIPrivacyUpdateView::Listen(const Action& onAccept, const Action& onMore) {
  Hear(_accept, onAccept);
  Hear(_more, onMore);
}

}  // namespace game::ui
