#include "game/startup/DiscordWindow.hpp"

#include "engine/app/Device.hpp"
#include "engine/scene/Describe.hpp"

namespace game::startup {

COMPONENT(DiscordWindow)

void DiscordWindow::Listen(const ui::Action& onSocial, const ui::Action& onClose) {
  ListenToClose(onClose);
  ListenTo(_social, onSocial);
}

void DiscordWindowManager::Listen() {
  _view->Listen([this] { OnSocial(); }, OnBack());
}

void DiscordWindowManager::OnSocial() {
  _analyticsManager.Event("social.in_banner_click", {{"url", "Discord"}});
  engine::device::OpenUrl(_socialManager.GetUrl("Discord"));
  Close();
}

}  // namespace game::startup
