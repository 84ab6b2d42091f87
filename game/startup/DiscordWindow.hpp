// Invites the player to the game's Discord server, where players talk.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/startup/SocialManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class DiscordWindow : public ui::AbstractWindowPrefab {
 public:
  void Listen(const ui::Action& onSocial, const ui::Action& onClose);

 private:
  engine::Ref<ui::UISimpleButton> _social;
  FIELDS(DiscordWindow, _social)
};

class DiscordWindowManager : public ui::AbstractWindowManager<DiscordWindow>, public ui::IPopUp {
 public:
  void Listen() override;

 private:
  void OnSocial();

  analytics::AnalyticsManager& _analyticsManager = engine::Bound();
  SocialManager& _socialManager = engine::Bound();
};

}  // namespace game::startup
