// Popups that any feature opens to ask a question or to tell something. Their texts are called
// "Popups.<uid>.Header" and "Popups.<uid>.Description".
#pragma once

#include "engine/container/Bound.hpp"
#include "game/ui/BackKey.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::ui {

/// The quiet button becomes the bright one, and the other way round.
void SwapLooks(const UISimpleButton& one, const UISimpleButton& other);
/// Shows a button that leads on, which then is the bright one; "" takes it away.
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

/// Has another line that asks for attention.
class UIAlertAttentionPopup : public UIAlertPopup {
 public:
  void Refresh(const std::string& header, const std::string& attention, const std::string& description);

 private:
  engine::Ref<engine::Label> _attention;
  FIELDS_AFTER(UIAlertPopup, UIAlertAttentionPopup, _attention)
};

struct YesNoData {
  std::string Uid;
  std::string Icon = "";  // of what is asked about; there may be none
  Action OnYes, OnNo;
  bool IsCloseNo = true;   // or closing it without an answer does nothing
  bool GrayIcons = false;  // "yes" is gray, and can be pressed all the same
  bool YesAfter = true;    // OnYes comes when the popup has gone, so that it can open the next window
};

class YesNoPopup : public SlidingWindowPrefab, public IQuestion {
 public:
  /// Closing it is a "no" unless it has an action of its own.
  void Listen(const Action& onYes, const Action& onNo, const Action& onClose = nullptr);
  void Refresh(const std::string& description, const std::string& header, const std::string& icon = "");
  /// "Yes" is gray, and "no" is the bright one.
  void SetGrayButtons(bool isGrayIcons);
  UISimpleButton* Advised() const override { return _isYesGray ? _noButton : _yesButton; }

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
  /// Gone as soon as it is answered.
  void HideWithAnimation(Action onComplete) override { onComplete(); }

 private:
  void OnYes();
  void OnNo();

  LocalizationManager& _localization = engine::Bound();
  Data _data;
};

/// Opened with the uid of its texts. Each of its buttons closes it.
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

/// Shows texts that are ready.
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
