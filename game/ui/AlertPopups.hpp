// Popups that any feature opens to ask a question or to tell something. Most of their texts are called
// "Popups.<uid>.Header" and "Popups.<uid>.Description".
#pragma once

#include "engine/container/Bound.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowKeys.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::ui {

/// Swaps the colours of two buttons, so that the quiet one becomes the bright one.
void SwapLooks(const UISimpleButton& one, const UISimpleButton& other);
/// Shows the button `go` with this text, or hides it when the text is "". While shown, `go` is the bright one
/// of the two buttons.
void SetGo(const UISimpleButton& go, const UISimpleButton& other, const std::string& text);

class UIAlertPopup : public SlidingWindowPrefab {
 public:
  void Listen(const Action& onClose);
  void Refresh(const std::string& header, const std::string& description);

 protected:
  engine::Ref<UISimpleButton> _okButton;

 private:
  engine::Ref<engine::Label> _header, _description;
  FIELDS(UIAlertPopup, _header, _description, _okButton)
};

/// An alert with another line that asks for attention.
class UIAlertAttentionPopup : public UIAlertPopup {
 public:
  void Refresh(const std::string& header, const std::string& attention, const std::string& description);

 private:
  engine::Ref<engine::Label> _attention;
  FIELDS_AFTER(UIAlertPopup, UIAlertAttentionPopup, _attention)
};

struct YesNoData {
  std::string Uid;
  std::string Icon = "";  // of the thing in question; "" for none
  Action OnYes, OnNo;
  bool IsCloseNo = true;   // closing the popup runs `OnNo`
  bool GrayIcons = false;  // "yes" is gray, and can be pressed all the same
  bool YesAfter = true;    // `OnYes` runs after the popup has closed, so that it can open a window
};

class YesNoPopup : public SlidingWindowPrefab, public IHasDefaultButton {
 public:
  /// Closing the popup calls `onClose`, or `onNo` when there is no `onClose`.
  void Listen(const Action& onYes, const Action& onNo, const Action& onClose = nullptr);
  void Refresh(const std::string& description, const std::string& header, const std::string& icon = "");
  /// True makes "yes" gray and "no" the bright one.
  void SetGrayButtons(bool isGrayIcons);
  UISimpleButton* DefaultButton() const override { return _isYesGray ? _noButton : _yesButton; }

 private:
  engine::Ref<engine::Label> _description, _header;
  engine::Ref<engine::Image> _icon;
  engine::Ref<UISimpleButton> _yesButton, _noButton;
  bool _isYesGray = false;
  FIELDS(YesNoPopup, _description, _header, _icon, _yesButton, _noButton)
};

class YesNoPopupManager : public AbstractWindowManager<YesNoPopup>, public IPopUp, public IOpen<YesNoData> {
 public:
  using Data = YesNoData;

  void Open(Data value) override;
  void Listen() override;
  /// Hides the popup at once when it is answered.
  void HideWithAnimation(Action onComplete) override { onComplete(); }

 private:
  void OnYes();
  void OnNo();

  LocalizationManager& _localization = engine::Bound();
  Data _data;
};

/// An alert that is opened with the uid of its texts. Each button closes the alert.
template <class View>
class AlertManager : public AbstractWindowManager<View>, public IPopUp, public IOpen<std::string> {
 public:
  void Listen() override { this->_view->Listen(this->OnBack()); }

 protected:
  LocalizationManager& _localization = engine::Bound();
};

class AlertPopupManager : public AlertManager<UIAlertPopup> {
 public:
  using AlertManager::AlertManager;
  void Open(std::string uid) override;
};

class AlertAttentionPopupManager : public AlertManager<UIAlertAttentionPopup> {
 public:
  using AlertManager::AlertManager;
  void Open(std::string uid) override;
};

struct SimpleAlertValue {
  std::string Header, Text;
  Action OnClose;  // has to close the popup, or leave the scene
};

/// An alert whose opener gives the texts themselves instead of a uid.
class SimpleAlertManager : public AbstractWindowManager<UIAlertPopup>,
                           public IPopUp,
                           public IOpen<SimpleAlertValue> {
 public:
  void Open(SimpleAlertValue value) override;
  void Listen() override { _view->Listen(_value.OnClose); }

 private:
  SimpleAlertValue _value;
};

}  // namespace game::ui
