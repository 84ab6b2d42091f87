// The window that tells what a station's next level costs and brings, and that begins the upgrade.
#pragma once

#include "game/core/GameTimer.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/stations/FreeUpgrade.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/List.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::stations {

/// How long the station takes for an item now and at its next level.
struct UpgradeStationValue {
  std::string Name;
  std::string Icon;
  std::string Now, Next;
  FIELDS(UpgradeStationValue, Name, Icon, Now, Next)
};

class UIUpgradeStationPanel : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onBack, const ui::Action& onUpgrade);
  void SetStation(const std::string& name, const std::string& level, const std::string& icon);
  void SetIngredients(const std::vector<core::Ingredient>& price, const items::StackContainer& backpack);
  void SetTime(const std::string& time) { _time->SetText(time); }
  void SetRecipes(const std::vector<UpgradeStationValue>& recipes);

 private:
  engine::Ref<engine::Label> _name, _level, _time;
  engine::Ref<engine::Image> _icon;
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _slots;
  engine::Ref<ui::List> _recipes;
  engine::Ref<ui::UISimpleButton> _upgrade;
  FIELDS(UIUpgradeStationPanel, _name, _level, _time, _icon, _slots, _recipes, _upgrade)
};

/// Shows each ingredient with the amount that the player has. Slots that are left over are hidden.
void ShowPrice(const std::vector<engine::Ref<items::UIUpgradableResultSlot>>& slots,
               const std::vector<core::Ingredient>& price, const items::StackContainer& backpack);

class UpgradeStationManager : public ui::AbstractWindowManager<UIUpgradeStationPanel>, public ui::IPopUp {
 public:
  void Show() override;
  void Listen() override;

 private:
  const StationUpgrade& Next() const;
  std::vector<core::Ingredient> Price() const;
  void ShowWindow();
  std::vector<UpgradeStationValue> Changes() const;
  void OnUpgrade();
  void OnEnoughIngredients();

  StationManager& _stationManager = engine::Bound();
  const items::Items& _items = engine::Bound();
  items::PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  items::ContainersProxy& _containersProxy = engine::Bound();
  items::TryRemoveItems& _tryRemoveItems = engine::Bound();
  core::GameTimer& _gameTimer = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  FreeUpgrade& _freeUpgrade = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  engine::Ref<StationInstance> _instance;
  StationInstance::Entry _level, _timer;
};

}  // namespace game::stations
