// Views of small windows that many features show. The window's logic sets the texts and listens to the
// buttons. A press beside a popup counts as a press on its close button.
#pragma once

#include "game/ui/BindWindow.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::ui {

class UIPopupWindow1Button : public AbstractWindowPrefab {
 public:
  using AbstractWindowPrefab::Show;
  void Show();  // without a window's logic, as on the title screen
  void Listen(const Action& onClose, const Action& onOk);
  void SetText(const std::string& text) { _description->SetText(text); }
  void ShowButtons(bool ok, bool close);

 protected:
  void OnStarted() override { ToControl(); }
  virtual void ToControl() { UIHudController::Take(Owner()); }

 private:
  engine::Ref<UISimpleButton> _close, _ok;  // either may be missing
  engine::Ref<engine::Label> _description;
  FIELDS(UIPopupWindow1Button, _close, _ok, _description)
};

class UIPopupWindow2Buttons : public SlidingWindowPrefab {
 public:
  virtual void Listen(const Action& onClose, const Action& onCancel, const Action& onOk);

 protected:
  engine::Ref<UISimpleButton> _cancel, _ok;
  FIELDS(UIPopupWindow2Buttons, _cancel, _ok)
};

/// Tells about advertisements.
class UIInfoWindowNoAdv : public SlidingWindowPrefab {
 public:
  void Listen(const Action& onOk, const Action& onClose);

 private:
  engine::Ref<UISimpleButton> _okButton;
  FIELDS(UIInfoWindowNoAdv, _okButton)
};

/// Leads to a storage, or to building one.
class UIGoToStatusStoragePopup : public SlidingWindowPrefab {
 public:
  void Listen(const Action& onOk, const Action& onClose);
  void Refresh(const std::string& header, const std::string& description, const std::string& button);

 private:
  engine::Ref<engine::Label> _header, _description;
  engine::Ref<UISimpleButton> _okButton;
  engine::Ref<engine::Label> _buttonText;
  FIELDS(UIGoToStatusStoragePopup, _header, _description, _okButton, _buttonText)
};

}  // namespace game::ui
