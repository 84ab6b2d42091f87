// Congratulates on a new level and shows a few of the recipes that it brings.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/SharedValues.hpp"
#include "game/hud/QuietMomentQueue.hpp"
#include "game/items/Items.hpp"
#include "game/progression/LevelUp.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/List.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::progression {

/// Shows a banner for a new level, and the window with its recipes later, in a quiet moment.
class LevelUpWindowStarter {
 public:
  LevelUpWindowStarter();

  void Announce(int level);

 private:
  void Open();

  const items::Items& _itemsDb = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  hud::QuietMomentQueue& _quietMoments = engine::Bound();
  engine::Ref<LevelUp> _banner = engine::Bound();
};

/// The recipes of a level that the window shows: at most four, from different tabs first.
std::vector<const items::Recipe*> PreviewOfLevel(const std::vector<const items::Recipe*>& recipes,
                                                 const std::vector<std::string>& tabs);

class LevelUpWindowView : public ui::SlidingWindowPrefab {
 public:
  void Inject(ui::LocalizationManager& localization) { _localization = &localization; }

  void SetLevel(int level);
  void SetRecipes(const std::vector<const items::Recipe*>& recipes, int totalAmount);
  void Listen(const ui::Action& onClose, const ui::Action& onShowRecipes,
              const std::function<void(int)>& onRecipe);

 private:
  engine::Ref<ui::UISimpleButton> _showRecipesButton;
  engine::Ref<engine::Label> _levelText;
  engine::Ref<ui::List> _recipes;
  engine::Ref<engine::Object> _moreRecipes;
  engine::Ref<engine::Label> _moreRecipesText;
  ui::LocalizationManager* _localization = nullptr;
  FIELDS(LevelUpWindowView, _showRecipesButton, _levelText, _recipes, _moreRecipes, _moreRecipesText)
};

class LevelUpWindowManager : public ui::AbstractWindowManager<LevelUpWindowView>,
                             public ui::IPopUp,
                             public ui::IPausesTime,
                             public ui::IOpen<int> {
 public:
  void Open(int level) override { _level = level; }
  void Show() override;
  void Listen() override;
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 private:
  void ShowRecipeWindow(const items::Recipe* recipe);

  const items::Items& _itemsDb = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  std::vector<const items::Recipe*> _preview;
  int _level = 0;
};

}  // namespace game::progression
