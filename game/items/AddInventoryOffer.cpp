#include "game/items/AddInventoryOffer.hpp"

#include <algorithm>

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/NotEnoughSpacePopup.hpp"

namespace game::items {
namespace {

/// Of so many calls of `OfferBackpack`, one offers the big backpack.
int GetFrequency(const std::string& place) { return place == "ExitIsland" ? 1 : 3; }

}  // namespace

void AddInventoryOffer::Initialize() {
  _showCounter = _dataService.GetInt(SAVE_KEY, -1);
  _openCounter = _dataService.GetInt(SAVE_KEY2, 0);
}

bool AddInventoryOffer::CheckShowOffer(const std::string& place, const ui::Action& noSpace, bool isTold) {
  if (!isTold) _alertsShow.Fire("InventoryFull");
  if (core::SaveSwitches::SandboxEnabled) {  // where nobody can make or open a backpack
    ui::Do(noSpace);
    return false;
  }
  // During the tutorial the quest for a backpack starts without a popup, since lessons go on behind windows.
  if (!core::Lessons::TutorialDone && !IsOwned("StartBackpack")) _statisticsAdd.Fire("no.space.inventory", 1);
  if (CheckBackpackQuest()) return OfferBackpack(place, noSpace);
  Count(_showCounter, SAVE_KEY);
  const bool isTurnOfInventory = _showCounter % 2 == 0 && _addInventory.CurrentLevel() == 1;
  return isTurnOfInventory ? OfferInventory(noSpace) : OfferBackpack(place, noSpace);
}

bool AddInventoryOffer::OfferInventory(const ui::Action& noSpace) {
  if (Has("StartBackpack") || Has("BigBackpack") || QuestAlreadyDone()) {
    _inventoryTabSwitcherManager.BuyThirdInventory();
    ui::Do(noSpace);
  } else {
    OpenPopup(noSpace);
  }
  return true;
}

bool AddInventoryOffer::OfferBackpack(const std::string& place, const ui::Action& noSpace) {
  const auto& worn = _playerBackpacksManager.SelectedBackpack;
  if (!worn && CheckBackpackQuest() && !QuestAlreadyDone() && place != "ExitIsland") {
    _statisticsAdd.Fire("no.space.inventory", 1);
    OpenPopup([=, this] {
      _statisticsAdd.Fire("craft.open.from.noEnoughSpace", 1);
      ui::Do(noSpace);
    });
    return true;
  }
  const bool isOffered = !IsOwned("BigBackpack") && (_openCounter - 1) % GetFrequency(place) == 0;
  if (isOffered) {
    analytics::AnalyticsPoldra::OFFER_PLACE = place;
    _statisticsAdd.Fire("big.backpack.offer", 1);  // opens the offer
  }
  AddOpenCounter();
  ui::Do(noSpace);
  return isOffered;
}

void AddInventoryOffer::OpenPopup(ui::Action onClose) {
  _windows.Window<NotEnoughSpacePopupManager, ui::Action>().Fire(std::move(onClose));
}

bool AddInventoryOffer::CheckBackpackQuest() const {
  return core::Lessons::TutorialDone && !IsOwned("StartBackpack") && !IsOwned("BigBackpack");
}

bool AddInventoryOffer::IsOwned(const std::string& uid) const {
  const auto& storages = _containersFactory.Storages();
  return std::any_of(storages.begin(), storages.end(),
                     [&](const auto& entry) { return entry.second->Find(uid) != nullptr; });
}

void AddInventoryOffer::Count(int& counter, const char* key) {
  _dataService.SetInt(key, ++counter);
  _dataService.Save(false);
}

}  // namespace game::items
