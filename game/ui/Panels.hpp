// What fills the big windows. A feature binds its panel to the family of the window that shows it, and
// whoever opens the window names the panel by its uid.
#pragma once

#include <stdexcept>

#include "engine/container/Container.hpp"
#include "game/ui/Window.hpp"

// Enough to open one of the windows that show panels.
namespace game::windows {
class BackpackManager;
class BankManager;
class CraftingStudiedManager;
class CraftUpgradableManager;
}  // namespace game::windows

namespace game::ui {

/// The player's own things, always there; panels beside them may grey out some.
struct IInventory : IPanel {
  virtual void ResetAvailable() = 0;
};

struct IBackpack : IPanel {
  /// The window has closed, or shows another panel. What only covers it leaves the panel deaf, no more.
  virtual void OnClosed() {}
};
struct IBank : IPanel {};
struct ICrafting : IPanel {};

/// The one panel of this uid; an error when there is none, or another.
template <class Family>
Family& PanelOf(const engine::All<Family>& panels, const std::string& uid) {
  Family* found = nullptr;
  for (Family* panel : panels) {
    if (panel->Uid() != uid) continue;
    if (found) throw std::logic_error("there are two panels called " + uid);
    found = panel;
  }
  if (!found) throw std::logic_error("there is no panel called " + uid);
  return *found;
}

}  // namespace game::ui
