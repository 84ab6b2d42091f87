// Asks whether to leave the game.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/ui/PopupViews.hpp"
#include "game/ui/WindowKeys.hpp"

namespace game::windows {

class UIExitFromGameView : public ui::UIPopupWindow2Buttons, public ui::IHasDefaultButton {
 public:
  ui::UISimpleButton* DefaultButton() const override { return _cancel; }
  void Listen(const ui::Action& onClose, const ui::Action& onCancel, const ui::Action& onOk) override;
  void QuitGame();
};

class ExitFromGameManager : public ui::AbstractWindowManager<UIExitFromGameView>,
                            public ui::IPopUp,
                            public ui::IPausesTime {
 public:
  void Listen() override;

 private:
  player::PlayerManager& _players = engine::Bound();
};

/// Asks over the main menu, where nothing has to be saved.
class ExitFromGameManagerForMap : public ui::AbstractWindowManager<UIExitFromGameView>, public ui::IPopUp {
 public:
  void Listen() override;
};

}  // namespace game::windows
