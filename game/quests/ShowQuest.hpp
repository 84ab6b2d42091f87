// Leads the player to what a quest or an achievement needs: a recipe, a workshop, a thing in the backpack, an
// island.
#pragma once

#include "game/bundles/OpenMap.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/StorySignals.hpp"
#include "game/quests/QuestsNewManager.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::construction {
class NewBuildProxyHelper;
}
namespace game::items {
class InventoryTabSwitcherManager;
class PlayerBackpacksManager;
class SelectionManager;
}  // namespace game::items
namespace game::progression {
class SkillsWindowManager;
}
namespace game::stations {
class StationManager;
class Stations;
}  // namespace game::stations

namespace game::quests {

class ShowQuest {
 public:
  bool IsButtonShowForQuest(const QuestsNewManager::QuestJson& quest) const;
  void OnShow(const QuestsNewManager::QuestJson& quest);
  bool IsButtonShowForAchi(const PoldraAchievement& achievement) const;
  void OnShowAchievement(const PoldraAchievement& achievement);
  int IslandOf(const std::string& quest) const;  // -1 if the quest names no island

 private:
  bool IsAtHome() const { return _place->Value() == core::PositionType::Anchor; }
  bool Follow(const std::string& key);
  void Make(const std::string& station, const std::string& item);
  /// Leads to where the item is made: by hand, or else at the first station that can.
  void Make(const std::string& item);
  void OpenCrafting(const std::string& recipe);
  void ShowIsland(int island);
  /// Shows the item in a pocket or in a chest, or else where it is made.
  void SelectItem(const std::string& item);

  core::OnBack& _onBack = engine::Bound();
  const QuestsDatabase& _quests = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  bundles::OpenMap& _openMap = engine::Bound();
  core::GoHomeDove& _goHome = engine::Bound();
  stations::StationManager& _stationManager = engine::Bound();
  const stations::Stations& _stations = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  const items::Items& _items = engine::Bound();
  const construction::NewBuildProxyHelper& _dove = engine::Bound();
  items::SelectionManager& _selection = engine::Bound();
  items::InventoryTabSwitcherManager& _tabs = engine::Bound();
};

}  // namespace game::quests
