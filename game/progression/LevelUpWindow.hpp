// Congratulates on a new level and shows a few of the recipes that it brings. It never comes between the
// player and another window, or a building that is being placed.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/items/Items.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/windows/LevelUp.hpp"

namespace game::progression {

/// Opens the window as soon as only the play screen is there.
class LevelUpWindowStarter : public engine::ITickable {
 public:
  LevelUpWindowStarter();

  void ShowWindow(int level);
  void Tick() override;

 private:
  void OnCraftBuilding() { _isCraftNow = true; }
  void OnResetReplace() { _isCraftNow = false; }
  void Open();

  ui::WindowsController& _windows = engine::Bound();
  int _showLevel = 0;
  bool _isWaitingShow = false, _isCraftNow = false;
  int _pause = 0;  // frames waited, until there were enough
};

class LevelUpRecipe : public ui::UISimpleButton {
 public:
  void Set(const std::string& iconSprite);

 private:
  engine::Ref<engine::Image> _icon;
  FIELDS(LevelUpRecipe, _icon)
};

/// The recipes of a level that the window shows: a few of each tab, at most four.
std::vector<const items::Recipe*> PreviewOfLevel(const std::vector<const items::Recipe*>& recipes,
                                                 const std::vector<std::string>& tabs);

class LevelUpWindowView : public ui::SlidingWindowPrefab {
 public:
  void Inject(ui::LocalizationManager& localization) { _localization = &localization; }

  void SetLevel(int level);
  void SetRecipes(const std::vector<const items::Recipe*>& recipes, int totalAmount,
                  const std::function<void(std::string)>& onClick);
  void Listen(const ui::Action& onClose, ui::Action onShowRecipes);
  void Unlisten() override;

 private:
  engine::Ref<ui::UISimpleButton> _closeButton, _showRecipesButton;
  engine::Ref<engine::Label> _levelText;
  std::vector<engine::Ref<LevelUpRecipe>> _recipes;
  engine::Ref<engine::Object> _moreRecipes;
  engine::Ref<engine::Label> _moreRecipesText;
  ui::LocalizationManager* _localization = nullptr;
  FIELDS(LevelUpWindowView, _closeButton, _showRecipesButton, _levelText, _recipes, _moreRecipes,
         _moreRecipesText)
};

class LevelUpWindowManager : public ui::AbstractWindowManager<LevelUpWindowView>,
                             public ui::IPopUp,
                             public ui::IOpen<int> {
 public:
  void Open(int level) override { _level = level; }
  /// Where there is nothing to make with the new recipes, a short banner takes the window's place.
  void Show() override;
  void Listen() override;
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 private:
  void ShowRecipeWindow(const std::string& recipe);

  const items::Items& _itemsDb = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  engine::Ref<windows::LevelUp> _levelUp = engine::Bound();
  map::PlayerPositionManager& _playerPositionManager = engine::Bound();
  std::string _firstRecipe;
  int _level = 0;
};

}  // namespace game::progression
