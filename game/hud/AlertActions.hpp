// What a tap on a notice leads to.
#pragma once

#include "engine/base/EnumNames.hpp"
#include "engine/container/Container.hpp"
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
  /// `parameter`: what to craft, at which enemy to look, or "Diary" or "Quests" of the journal.
  void Act(AlertActionClickType type, const std::string& parameter);

 private:
  void Craft(const std::string& item);
  void LookAt(const std::string& enemy);
  void OpenJournal(const std::string& page);

  const items::Items& _items = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  core::ScreenStateChange& _screenState = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  enemies::EnemyFabric& _enemies = engine::Bound();
  quests::NewHudQuestManager& _quests = engine::Bound();
};

}  // namespace game::hud
