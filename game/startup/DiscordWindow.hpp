// Invites the player to where other players talk.
#pragma once

#include "game/analytics/AnalyticsManager.hpp"
#include "game/startup/SocialManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class DiscordWindow : public ui::AbstractWindowPrefab {
 public:
  void Listen(ui::Action onSocial, const ui::Action& onClose);
  void Unlisten() override;

 private:
  engine::Ref<ui::UISimpleButton> _social, _close;
  FIELDS(DiscordWindow, _social, _close)
};

class DiscordWindowManager : public ui::AbstractWindowManager, public ui::IPopUp {
 public:
  DiscordWindowManager(DiscordWindow& view, analytics::AnalyticsManager& analyticsManager,
                       SocialManager& socialManager, core::OnBack& onBack)
      : AbstractWindowManager(view),
        _window(&view),
        _analyticsManager(analyticsManager),
        _socialManager(socialManager),
        _onBack(onBack) {}

  void Listen() override;

 private:
  void OnSocial();

  engine::Ref<DiscordWindow> _window;
  analytics::AnalyticsManager& _analyticsManager;
  SocialManager& _socialManager;
  core::OnBack& _onBack;
};

}  // namespace game::startup
