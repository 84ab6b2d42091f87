// Asks whether to leave the game.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/ui/PopupViews.hpp"

namespace game::windows {

class ExitFromGameManager : public ui::AbstractWindowManager<ui::UIExitFromGameView>, public ui::IPopUp {
 public:
  void Listen() override;

 private:
  player::PlayerManager& _players = engine::Bound();
};

/// Over the main menu, where nothing has to be saved.
class ExitFromGameManagerForMap : public ui::AbstractWindowManager<ui::UIExitFromGameView>,
                                  public ui::IPopUp {
 public:
  void Listen() override;

 private:
};

}  // namespace game::windows
