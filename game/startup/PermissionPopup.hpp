// Asks whether the game may keep pictures on the device. Nothing in the game opens this popup at present.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/services/Phone.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class PermissionPopup : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onYes, const ui::Action& onClose);

 private:
  engine::Ref<ui::UISimpleButton> _yesButton, _closeButton;
  FIELDS(PermissionPopup, _yesButton, _closeButton)
};

class PermissionPopupManager : public ui::AbstractWindowManager<PermissionPopup>, public ui::IPopUp {
 public:
  void Listen() override;

 private:
  engine::Phone& _phone = engine::Bound();
};

}  // namespace game::startup
