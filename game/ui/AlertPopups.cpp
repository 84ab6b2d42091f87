#include "game/ui/AlertPopups.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::ui {
namespace {

/// The popup's own header, or a general header for a popup without one.
std::string HeaderOf(const std::string& uid, LocalizationManager& localization) {
  const std::string header = localization.Get("Popups." + uid + ".Header");
  const bool isMissing =
      header == LocalizationManager::NO_TRANSLATE || header == LocalizationManager::EXEPTION;
  return isMissing ? localization.Get("Popups.Alert.Attention") : header;
}

std::string DescriptionOf(const std::string& uid, LocalizationManager& localization) {
  return localization.Get("Popups." + uid + ".Description");
}

}  // namespace

COMPONENT(YesNoPopup)
COMPONENT(UIAlertPopup)
COMPONENT(UIAlertAttentionPopup)

void SwapLooks(const UISimpleButton& one, const UISimpleButton& other) {
  std::swap(one.Owner().Find<engine::Image>()->Color, other.Owner().Find<engine::Image>()->Color);
  std::swap(one.Owner().FindBelow<engine::Label>()->Color, other.Owner().FindBelow<engine::Label>()->Color);
}

void SetGo(const UISimpleButton& go, const UISimpleButton& other, const std::string& text) {
  if (go.Owner().IsActiveItself() == text.empty()) SwapLooks(go, other);
  go.Owner().SetActive(!text.empty());
  go.Owner().FindBelow<engine::Label>()->SetText(text);
}

void UIAlertPopup::Listen(const Action& onClose) {
  ListenToClose(onClose);
  ListenTo(_okButton, onClose);
}

void UIAlertPopup::Refresh(const std::string& header, const std::string& description) {
  _header->SetText(header);
  _description->SetText(description);
}

void UIAlertAttentionPopup::Refresh(const std::string& header, const std::string& attention,
                                    const std::string& description) {
  UIAlertPopup::Refresh(header, description);
  _attention->SetText(attention);
}

void YesNoPopup::Listen(const Action& onYes, const Action& onNo, const Action& onClose) {
  ListenToClose(onClose ? onClose : onNo);
  ListenTo(_noButton, onNo);
  ListenTo(_yesButton, onYes);
}

void YesNoPopup::Refresh(const std::string& description, const std::string& header, const std::string& icon) {
  _description->SetText(description);
  _header->SetText(header);
  _icon->Owner().Parent()->SetActive(!icon.empty());
  if (!icon.empty()) UISupport::SetSprite(_icon, icon);
  SetGrayButtons(false);
}

void YesNoPopup::SetGrayButtons(bool isGrayIcons) {
  if (std::exchange(_isYesGray, isGrayIcons) != isGrayIcons) SwapLooks(*_yesButton, *_noButton);
}

void YesNoPopupManager::Open(Data value) {
  _data = std::move(value);
  _view->Refresh(DescriptionOf(_data.Uid, _localization), HeaderOf(_data.Uid, _localization), _data.Icon);
  _view->SetGrayButtons(_data.GrayIcons);
}

void YesNoPopupManager::Listen() {
  const auto onClose = [this] { _data.IsCloseNo ? OnNo() : Close(); };
  _view->Listen([this] { OnYes(); }, [this] { OnNo(); }, onClose);
}

// Closing may open the next question, which replaces `_data`. So the answer uses a copy.
void YesNoPopupManager::OnYes() {
  const Data asked = _data;
  if (!asked.YesAfter) Do(asked.OnYes);
  Close();
  if (asked.YesAfter) Do(asked.OnYes);
}

void YesNoPopupManager::OnNo() {
  const Data asked = _data;
  Close();
  Do(asked.OnNo);
}

void AlertPopupManager::Open(std::string uid) {
  _view->Refresh(HeaderOf(uid, _localization), DescriptionOf(uid, _localization));
}

void AlertAttentionPopupManager::Open(std::string uid) {
  if (!_view) return;
  _view->Refresh(_localization.Get("Popups.Alert.Header"), _localization.Get("Popups.Alert.Attention"),
                 DescriptionOf(uid, _localization));
}

void SimpleAlertManager::Open(SimpleAlertValue value) {
  _value = std::move(value);
  _view->Refresh(_value.Header, _value.Text);
}

}  // namespace game::ui
