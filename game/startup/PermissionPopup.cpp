#include "game/startup/PermissionPopup.hpp"

#include "engine/scene/Describe.hpp"

namespace game::startup {

COMPONENT(PermissionPopup)

void PermissionPopup::Listen(const ui::Action& onYes, const ui::Action& onClose) {
  ListenTo(_yesButton, onYes);
  ListenTo(_closeButton, onClose);
}

void PermissionPopupManager::Listen() {
  const auto onYes = [this] {
    Close();
    _phone.Request("android.permission.READ_EXTERNAL_STORAGE");
  };
  _view->Listen(onYes, OnBack());
}

}  // namespace game::startup
