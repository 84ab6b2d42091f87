// What the game offers when things find no room: a backpack, or one more inventory.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/InventoryTabs.hpp"

namespace game::items {

class AddInventoryOffer : public engine::IInitializable {
 public:
  static constexpr const char *SAVE_KEY = "show.offer.inventory.counter",
                              *SAVE_KEY2 = "counter.notenoungspace";

  void Initialize() override;
  /// `noSpace` runs at once, or when the popup that offers a backpack closes. Returns whether something was
  /// offered. `isTold` means that the caller's window tells about the lack of room, so no notice does.
  bool CheckShowOffer(const std::string& place, const ui::Action& noSpace, bool isTold = false);
  bool IsOwned(const std::string& uid) const;  // also in a chest
  /// True when the tutorial is done and the player has no backpack yet, not even in a chest.
  bool CheckBackpackQuest() const;
  void AddOpenCounter() { Count(_openCounter, SAVE_KEY2); }
  static bool QuestAlreadyDone() { return core::Lessons::START_BACKPACK_QUEST_ALREADY_WAS; }

 private:
  bool OfferInventory(const ui::Action& noSpace);
  bool OfferBackpack(const std::string& place, const ui::Action& noSpace);
  void OpenPopup(ui::Action onClose);
  bool Has(const std::string& uid) const { return _playerBackpacksManager.Count({uid}) > 0; }
  void Count(int& counter, const char* key);

  core::IDataService& _dataService = engine::Bound();
  InventoryTabSwitcherManager& _inventoryTabSwitcherManager = engine::Bound();
  AddInventory& _addInventory = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  ContainersFactory& _containersFactory = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  int _showCounter = -1, _openCounter = 0;
};

}  // namespace game::items
