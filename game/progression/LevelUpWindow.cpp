#include "game/progression/LevelUpWindow.hpp"

#include <algorithm>

#include "engine/audio/Audio.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/windows/CraftingWindows.hpp"

namespace game::progression {
namespace {

constexpr size_t kPreviewed = 4;

/// All tabs, also those of things made by hand, which the building menu leaves out.
std::vector<std::string> TabsOf(const std::vector<items::Recipe>& recipes) {
  std::vector<std::string> tabs;
  for (const items::Recipe& recipe : recipes)
    if (recipe.IsVisible && std::ranges::find(tabs, recipe.Type) == tabs.end()) tabs.push_back(recipe.Type);
  return tabs;
}

std::vector<const items::Recipe*> RecipesOf(const items::Items& items, int level) {
  std::vector<const items::Recipe*> recipes;
  for (const items::Recipe& recipe : items.AllRecipes())
    if (recipe.Level == level && recipe.IsVisible) recipes.push_back(&recipe);
  return recipes;
}

}  // namespace

LevelUpWindowStarter::LevelUpWindowStarter() {
  _quietMoments.Register("Level", [this] { Open(); });
}

/// Shows the banner, and later the window. During the tutorial there is no window, since the lessons say what
/// to make.
void LevelUpWindowStarter::Announce(int level) {
  _banner->Show(level);
  if (core::Lessons::TutorialDone && !RecipesOf(_itemsDb, level).empty()) _quietMoments.Enqueue("Level");
}

/// Opens the window for the latest level, also when the player has reached several.
void LevelUpWindowStarter::Open() {
  if (const int level = *items::ItemEntry::PlayerLevel; !RecipesOf(_itemsDb, level).empty())
    _windows.Window<LevelUpWindowManager, int>().Fire(level);
}

void LevelUpWindowView::SetLevel(int level) {
  _levelText->SetText(engine::Upper(_localization->GetText("LevelUp.Level", level)));
}

void LevelUpWindowView::SetRecipes(const std::vector<const items::Recipe*>& recipes, int totalAmount) {
  _moreRecipes->SetActive(totalAmount > static_cast<int>(kPreviewed));
  _moreRecipesText->SetText(
      _localization->GetText("LevelUp.More", totalAmount - static_cast<int>(recipes.size())));
  _recipes->Show(recipes);
  Owner().FindOrAdd<engine::AudioSource>().PlaySound("level-up");
}

void LevelUpWindowView::Listen(const ui::Action& onClose, const ui::Action& onShowRecipes,
                               const std::function<void(int)>& onRecipe) {
  ListenToClose(onClose);
  ListenTo(_showRecipesButton, onShowRecipes);
  ListenTo(_recipes, onRecipe);
}

/// Takes the first recipe of each tab, and the first two of "Production". Further recipes fill what is left
/// of the four places.
std::vector<const items::Recipe*> PreviewOfLevel(const std::vector<const items::Recipe*>& recipes,
                                                 const std::vector<std::string>& tabs) {
  std::vector<std::vector<const items::Recipe*>> taken(tabs.size());
  size_t counter = 0;
  for (size_t tab = 0; tab < tabs.size(); ++tab) {
    size_t places = tabs[tab] == "Production" ? 2 : 1;
    for (const items::Recipe* recipe : recipes) {
      if (recipe->Type != tabs[tab] || places == 0) continue;
      --places;
      if (counter++ < kPreviewed) taken[tab].push_back(recipe);
    }
  }
  for (size_t tab = 0; tab < tabs.size(); ++tab) {
    for (const items::Recipe* recipe : recipes) {
      const bool isThere = std::count(taken[tab].begin(), taken[tab].end(), recipe) > 0;
      if (recipe->Type == tabs[tab] && !isThere && counter++ < kPreviewed) taken[tab].push_back(recipe);
    }
  }
  std::vector<const items::Recipe*> preview;
  for (const auto& each : taken) preview.insert(preview.end(), each.begin(), each.end());
  return preview;
}

void LevelUpWindowManager::Show() {
  AbstractWindowManager::Show();
  _view->SetLevel(_level);
  const std::vector<const items::Recipe*> recipes = RecipesOf(_itemsDb, _level);
  _preview = PreviewOfLevel(recipes, TabsOf(_itemsDb.AllRecipes()));
  _view->SetRecipes(_preview, static_cast<int>(recipes.size()));
}

void LevelUpWindowManager::Listen() {
  _view->Listen(
      OnBack(), [this] { ShowRecipeWindow(_preview.front()); },
      [this](int place) { ShowRecipeWindow(_preview[place]); });
}

/// Opens the crafting window with this recipe. Away from the dove, where only the tab "Decorative" is shown,
/// the first recipe of that tab replaces a recipe of another tab.
void LevelUpWindowManager::ShowRecipeWindow(const items::Recipe* recipe) {
  constexpr const char* kDecorative = "Decorative";
  if (_place->Value() != core::PositionType::Anchor && recipe->Type != kDecorative) {
    const auto decorations = _itemsDb.GetRecipesByTab(kDecorative);
    recipe = decorations.empty() ? nullptr : decorations.front();
  }
  if (recipe)
    _windows.Window<windows::CraftingStudiedManager, windows::CraftOpenValue>().Fire({.Recipe = recipe->Uid});
}

COMPONENT(LevelUpWindowView)

}  // namespace game::progression
