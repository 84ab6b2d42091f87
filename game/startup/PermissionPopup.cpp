#include "game/startup/PermissionPopup.hpp"

#include "engine/scene/Describe.hpp"

namespace game::startup {

COMPONENT(PermissionPopup)

void PermissionPopup::Listen(ui::Action onYes, ui::Action onClose) {
  _yesButton->Listen(std::move(onYes));
  _closeButton->Listen(std::move(onClose));
}

void PermissionPopup::Unlisten() {
  _yesButton->Unlisten();
  _closeButton->Unlisten();
}

void PermissionPopupManager::Listen() {
  const auto onYes = [this] {
    Close();
    _phone.Request("android.permission.READ_EXTERNAL_STORAGE");
  };
  _view->Listen(onYes, OnBack());
}

}  // namespace game::startup
