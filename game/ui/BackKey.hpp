// Escape goes back: it does what the close button of the top window does, or a press beside a popup. So does
// the key that opened the window. Enter agrees to what a window asks, unless that does harm.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/Life.hpp"
#include "game/core/Loading.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::ui {

class BackKey : public engine::ITickable {
 public:
  /// What it does while nothing is open over the base window.
  void Listen(Action onBare) { _onBare = std::move(onBare); }
  void Unlisten() { _onBare = nullptr; }

  void Tick() override;

 private:
  bool IsClosedByOpener();
  void GoBack();
  void Agree();

  WindowsController& _windows = engine::Bound();
  const core::Loading* _loading = engine::Bound();
  Action _onBare;
  std::vector<std::string> _openers;  // the key that opened each window, or none
};

}  // namespace game::ui
