#include "game/startup/PrivacyUpdate.hpp"

#include "engine/app/Device.hpp"

namespace game::startup {

void PrivacyUpdateManager::Listen() {
  _window->Listen([this] { OnAccept(); }, [this] { engine::device::OpenAddress(_links.Privacy); });
}

void PrivacyUpdateManager::OnAccept() {
  _ads.GrantConsent();
  _dataService.SetBool(SAVE_KEY, true);
  _dataService.Save(false);
  _onBack.Fire();
}

}  // namespace game::startup
