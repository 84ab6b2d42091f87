// What isn't there yet never shows as an empty frame or a dead button: it looks faint, and a press says so.
#pragma once

#include "game/core/WindowSignals.hpp"
#include "game/ui/Buttons.hpp"

namespace game::ui {

/// On a button that leads to something that isn't there yet.
class NotYet : public engine::Component {
 public:
  void Inject(core::NotThereYet& notThereYet) { _notThereYet = &notThereYet; }

 private:
  void OnStarted() override;

  core::NotThereYet* _notThereYet = nullptr;
  FIELDS(NotYet)
};

}  // namespace game::ui
