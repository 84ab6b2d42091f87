// What the title screen asks and tells about saves in the cloud.
#pragma once

#include "game/ui/PopupViews.hpp"

namespace game::startup {

/// The player's game runs on another device, or nobody knows.
class LoginErrorPopup : public ui::UIPopupWindow1Button {};

class ProgressPopup : public ui::UIPopupWindow2Buttons {
 public:
  using UIPopupWindow2Buttons::Listen;
  void Listen(const ui::Action& onCancel, const ui::Action& onOk) { Listen(onCancel, onCancel, onOk); }
  void SetText(const std::string& text) { _description->SetText(text); }

 private:
  engine::Ref<engine::Label> _description;
  FIELDS_AFTER(UIPopupWindow2Buttons, ProgressPopup, _description)
};

/// The save comes from a newer game than this one.
class LoginVersionErrorPopup : public ProgressPopup {
 public:
  void SetIdText(const std::string& text) { _id->SetText(text); }
  /// Where the newer game can be had.
  void ShowStore(bool isThere) { _ok->Owner().SetActive(isThere); }

 private:
  engine::Ref<engine::Label> _id;
  FIELDS_AFTER(ProgressPopup, LoginVersionErrorPopup, _id)
};

/// Offers the game of another device.
class SelectProgressLiteWindow : public ProgressPopup {};

/// Asks once more before it replaces the one of this device.
class SelectProgressConfirmWindow : public ProgressPopup {};

}  // namespace game::startup
