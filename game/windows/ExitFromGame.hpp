// Asks whether to leave the game.
#pragma once

#include "game/player/PlayerManager.hpp"
#include "game/ui/PopupViews.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::windows {

class ExitFromGameManager : public ui::AbstractWindowManager, public ui::IPopUp {
 public:
  ExitFromGameManager(ui::UIExitFromGameView& view, ui::OnBack& onBack, player::PlayerManager& players)
      : AbstractWindowManager(view), _popup(view), _onBack(onBack), _players(players) {}

  void Listen() override;

 private:
  engine::Ref<ui::UIExitFromGameView> _popup;
  ui::OnBack& _onBack;
  player::PlayerManager& _players;
};

}  // namespace game::windows
