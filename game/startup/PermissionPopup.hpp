// Asks whether the game may keep pictures on the device.
#pragma once

#include "engine/services/Phone.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class PermissionPopup : public ui::SlidingWindowPrefab {
 public:
  void Listen(ui::Action onYes, ui::Action onClose);
  void Unlisten() override;

 private:
  engine::Ref<ui::UISimpleButton> _yesButton, _closeButton;
  FIELDS(PermissionPopup, _yesButton, _closeButton)
};

class PermissionPopupManager : public ui::AbstractWindowManager, public ui::IPopUp {
 public:
  PermissionPopupManager(PermissionPopup& view, engine::Phone& phone, core::OnBack& onBack)
      : AbstractWindowManager(view), _window(&view), _phone(phone), _onBack(onBack) {}

  void Listen() override;

 private:
  engine::Ref<PermissionPopup> _window;
  engine::Phone& _phone;
  core::OnBack& _onBack;
};

}  // namespace game::startup
