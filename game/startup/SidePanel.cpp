#include "game/startup/SidePanel.hpp"

#include "engine/app/Device.hpp"
#include "engine/scene/Describe.hpp"

namespace game::startup {

COMPONENT(SocialButton)
COMPONENT(SidePanel)

void SocialButton::Set(const Settings& settings) {
  if (_icon) _icon->SetSprite(settings.Icon);
  _settings = settings;
}

void SocialButton::Listen(const Callback& callback) {
  _button->Listen([=, this] { callback(_settings); });
}

void SidePanel::Construct(const std::vector<SocialButton::Settings>& list) {
  for (const SocialButton::Settings& settings : list) {
    auto* const button = engine::Copy(*_prefab.Get(), _container).Find<SocialButton>();
    button->Set(settings);
    _socials.emplace_back(button);
  }
}

void SidePanel::Listen(const SocialButton::Callback& onSocial) {
  for (const auto& button : _socials) ListenTo(button, onSocial);
}

SidePanelManager::SidePanelManager() {
  const std::vector<std::string> networks = _socialManager.GetNetworks();
  std::vector<SocialButton::Settings> list;
  for (const SocialButton::Settings& button : engine::Bound<const SocialButtonSettings>().SocialButtons)
    if (std::ranges::count(networks, button.Id)) list.push_back(button);
  _view->Construct(list);
}

void SidePanelManager::Listen() {
  _view->Listen([this](const SocialButton::Settings& settings) { OnSocial(settings); });
}

void SidePanelManager::OnSocial(const SocialButton::Settings& settings) {
  _analytics.Event("social.click", {{"url", settings.Id}});
  engine::device::OpenUrl(_socialManager.GetUrl(settings.Id));
}

}  // namespace game::startup
