// Chooses what the status bar shows: no shop buttons on strangers' doves, and dublons in the shop.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/hud/StatusBar.hpp"

namespace game::player {

class StatusManager {
 public:
  StatusManager();

  /// Lets the signals show and hide single vitals.
  void Listen();
  void Unlisten();

 private:
  void ShowButtons(const std::string& name, bool isOpen);
  void ChangePlayerPosition(core::PositionType position);

  engine::Ref<hud::UIHudStatusBar> _view = engine::Bound();
  core::StatusSignals& _signals = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _position;
};

}  // namespace game::player
