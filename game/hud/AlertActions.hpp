// What a tap on a notice leads to.
#pragma once

#include "engine/base/Names.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/items/Items.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/windows/CraftOpenValue.hpp"

namespace game::enemies {
class EnemyFabric;
}
namespace game::quests {
class NewHudQuestManager;
}

namespace game::hud {

enum class AlertActionClickType { None, Craft, LookAt, OpenJournal };
NAMES(AlertActionClickType, None, Craft, LookAt, OpenJournal)

class AlertActions {
 public:
  AlertActions(const items::Items& items, ui::WindowsController& windows,
               core::ScreenStateChange& screenState, core::PlayerLookAt& lookAt,
               enemies::EnemyFabric& enemies, quests::NewHudQuestManager& quests)
      : _items(items),
        _windows(windows),
        _screenState(screenState),
        _lookAt(lookAt),
        _enemies(enemies),
        _quests(quests) {}

  /// `parameter`: what to craft, at which enemy to look, or "Diary" or "Quests" of the journal.
  void Act(AlertActionClickType type, const std::string& parameter);

 private:
  void Craft(const std::string& item);
  void LookAt(const std::string& enemy);
  void OpenJournal(const std::string& page);

  const items::Items& _items;
  ui::WindowsController& _windows;
  core::ScreenStateChange& _screenState;
  core::PlayerLookAt& _lookAt;
  enemies::EnemyFabric& _enemies;
  quests::NewHudQuestManager& _quests;
};

}  // namespace game::hud
