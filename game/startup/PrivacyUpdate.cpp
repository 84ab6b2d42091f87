#include "game/startup/PrivacyUpdate.hpp"

#include "engine/app/Device.hpp"

namespace game::startup {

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
