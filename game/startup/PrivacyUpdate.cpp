#include "game/startup/PrivacyUpdate.hpp"

#include "engine/app/Device.hpp"
#include "engine/scene/Describe.hpp"

namespace game::startup {

COMPONENT(UIPrivacyUpdateView)

void UIPrivacyUpdateView::Listen(const ui::Action& onAccept, const ui::Action& onMore) {
  Hear(_accept, onAccept);
  Hear(_more, onMore);
}

void PrivacyUpdateManager::Listen() {
  _view->Listen([this] { OnAccept(); }, [this] { engine::device::OpenAddress(_links.Privacy); });
}

void PrivacyUpdateManager::OnAccept() {
  _ads.GrantConsent();
  _dataService.SetBool(SAVE_KEY, true);
  _dataService.Save(false);
  Close();
}

}  // namespace game::startup
