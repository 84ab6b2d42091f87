// Asks whether to leave the game.
#pragma once

#include "game/player/PlayerManager.hpp"
#include "game/ui/PopupViews.hpp"
#include "game/core/WindowSignals.hpp"

namespace game::windows {

class ExitFromGameManager : public ui::AbstractWindowManager, public ui::IPopUp {
 public:
  ExitFromGameManager(ui::UIExitFromGameView& view, core::OnBack& onBack, player::PlayerManager& players)
      : AbstractWindowManager(view), _popup(view), _onBack(onBack), _players(players) {}

  void Listen() override;

 private:
  engine::Ref<ui::UIExitFromGameView> _popup;
  core::OnBack& _onBack;
  player::PlayerManager& _players;
};

/// Over the main menu, where nothing has to be saved.
class ExitFromGameManagerForMap : public ui::AbstractWindowManager, public ui::IPopUp {
 public:
  ExitFromGameManagerForMap(ui::UIExitFromGameView& view, core::OnBack& onBack)
      : AbstractWindowManager(view), _popup(view), _onBack(onBack) {}

  void Listen() override;

 private:
  engine::Ref<ui::UIExitFromGameView> _popup;
  core::OnBack& _onBack;
};

}  // namespace game::windows
