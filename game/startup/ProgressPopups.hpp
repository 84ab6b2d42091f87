// What the title screen asks and tells about saves in the cloud.
#pragma once

#include "game/ui/PopupViews.hpp"

namespace game::startup {

/// Tells that the player's game runs on another device, or that the cloud can't be reached.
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

/// Tells that the save comes from a newer version of the game.
class LoginVersionErrorPopup : public ProgressPopup {
 public:
  void SetIdText(const std::string& text) { _id->SetText(text); }
  /// Shows the button that leads to the newer version.
  void ShowStore(bool isThere) { _ok->Owner().SetActive(isThere); }

 private:
  engine::Ref<engine::Label> _id;
  FIELDS_AFTER(ProgressPopup, LoginVersionErrorPopup, _id)
};

/// Offers a game from the cloud.
class SelectProgressLiteWindow : public ProgressPopup {};

/// Asks once more before a game from the cloud replaces the one of this device.
class SelectProgressConfirmWindow : public ProgressPopup {};

}  // namespace game::startup
