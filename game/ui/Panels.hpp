// Panels fill the big windows. A feature binds its panel to the family of the window that shows it, such as
// `IBank`, and the window finds the panel by its uid.
#pragma once

#include <stdexcept>

#include "engine/container/Container.hpp"
#include "game/ui/Window.hpp"

// The logic of the windows that show panels. A declaration is enough to open them.
namespace game::windows {
class BackpackManager;
class BankManager;
class CraftingStudiedManager;
class CraftUpgradableManager;
}  // namespace game::windows

namespace game::ui {

/// The panel with the player's own things, which is always there. Panels beside it may grey out some things.
struct IInventory : IPanel {
  virtual void ResetAvailable() = 0;
};

struct IBackpack : IPanel {
  /// Called when the window has closed or shows another panel, but not when another window only covers it.
  virtual void OnClosed() {}
};
struct IBank : IPanel {};
struct ICrafting : IPanel {};

/// The one panel of this uid; an error when there is none, or more than one.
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
