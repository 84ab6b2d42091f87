// Asks whether to upgrade a construction, and shows its next level and the ingredients. Nothing in the game
// opens this popup at present.
#pragma once

#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::windows {

class UIConstructionUpgradePopup : public ui::SlidingWindowPrefab {
 public:
  void Set(const std::string& header, const std::string& currentIcon, const std::string& nextIcon);
  void SetIngredients(const std::vector<core::Ingredient>& price, const items::StackContainer& backpack);
  void Listen(const ui::Action& onUpgrade, const ui::Action& onClose);

 private:
  engine::Ref<engine::Label> _header;
  engine::Ref<engine::Image> _currentLevel, _nextLevel;
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _ingredients;
  engine::Ref<ui::UISimpleButton> _cancel, _close, _upgrade;
  FIELDS(UIConstructionUpgradePopup, _header, _currentLevel, _nextLevel, _ingredients, _cancel, _close,
         _upgrade)
};

struct ConstructionUpgradeData {
  ui::Action OnEnough;  // runs once the player has the ingredients, and has to take them
  std::string CurrentIcon, NextIcon;
  std::string Construction;
  std::vector<core::Ingredient> Ingredients;
};

class ConstructionUpgradePopupManager : public ui::AbstractWindowManager<UIConstructionUpgradePopup>,
                                        public ui::IPopUp,
                                        public ui::IOpen<ConstructionUpgradeData> {
 public:
  using Data = ConstructionUpgradeData;

  void Open(Data data) override { _data = std::move(data); }
  void Listen() override;

 private:
  void OnUpgrade();

  ui::LocalizationManager& _localization = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  items::TryRemoveItems& _tryRemoveItems = engine::Bound();
  Data _data;
};

}  // namespace game::windows
