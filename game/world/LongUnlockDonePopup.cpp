#include "game/world/LongUnlockDonePopup.hpp"

#include "engine/scene/Describe.hpp"

namespace game::world {

COMPONENT(LongUnlockDonePopupWindow)

void LongUnlockDonePopupWindow::Set(const LongUnlockDoneData& data) {
  _header->SetText(data.Header);
  _description->SetText(data.Description);
  _amountDublonsText->SetText(std::to_string(data.AmountDublon));
}

void LongUnlockDonePopupWindow::Listen(const ui::Action& onClose) {
  ListenTo(_take, onClose);
  ListenToClose(onClose);
}

}  // namespace game::world
