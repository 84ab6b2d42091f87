#include "game/stations/BeautifulBuildManager.hpp"

#include <algorithm>

#include "game/core/Lessons.hpp"

namespace game::stations {

using construction::ReplaceSignals;

BeautifulBuildManager::BeautifulBuildManager() {
  auto& signals = engine::Bound<construction::ReplaceSignals>();
  signals.Craft.Listen(this, &BeautifulBuildManager::Show);
  signals.Init.Listen(this, &BeautifulBuildManager::Hide);
  signals.Reset.Listen(this, &BeautifulBuildManager::Hide);
  engine::Bound<core::ItemsRefresh>().Listen(this, &BeautifulBuildManager::OnItemsRefresh);
}

void BeautifulBuildManager::Listen() {
  _view->Listen({.Select = [this](int position) { OnSelect(position); },
                 .Tab = [this](int tab) { OnTabSwitch(tab); },
                 .Skin = [this](int index) { OnSkinSelect(index); },
                 .BuySkin = [this] { OnSkinBuy(); }});
}

auto BeautifulBuildManager::RecipesOf(int tab) const -> Recipes {
  Recipes recipes = _items.GetRecipesByTab(_tabs.at(tab));
  std::erase_if(recipes,
                [](const items::Recipe* recipe) { return recipe->Kind == items::RecipeClass::Items; });
  return recipes;  // without recipes for items, such as the festive hook
}

const items::Recipe* BeautifulBuildManager::Recipe() const {
  const Recipes recipes = RecipesOf(_currentTab);
  const size_t position = _positionsInTabs[_currentTab];
  return position < recipes.size() ? recipes[position] : nullptr;
}

void BeautifulBuildManager::Show() {
  const items::Recipe* const recipe = _card.CurrentTab.empty() ? nullptr : _card.Recipe();
  const auto tab = recipe ? std::find(_tabs.begin(), _tabs.end(), recipe->Type) : _tabs.end();
  if (tab == _tabs.end()) return;  // what is placed has no recipe in the tabs, such as a sea chest
  _isShow = true;
  _currentTab = static_cast<int>(tab - _tabs.begin());
  const Recipes recipes = RecipesOf(_currentTab);
  const auto position = std::find(recipes.begin(), recipes.end(), recipe);
  _positionsInTabs[_currentTab] =
      position == recipes.end() ? 0 : static_cast<int>(position - recipes.begin());
  std::vector<std::string> names;
  for (const std::string& name : _tabs) names.push_back(_localization.Get("Craft.TabSwitch", name));
  _view->SetTabs(names);
  _view->SetTutorialBlock(!core::Lessons::TutorialDone);
  _view->Show(true);
  ShowTab();
  _findConstructionPlace.Fire(recipe->Result.Thing.Uid);
}

void BeautifulBuildManager::Hide() {
  _isShow = false;
  _view->Show(false);
}

void BeautifulBuildManager::ShowTab() {
  std::vector<BeautifulBuildView::Cell> cells;
  for (const items::Recipe* const each : RecipesOf(_currentTab)) {
    const bool isEnabled =
        _rules.WhyLater(*each).empty() && !_rules.IsAlreadyHad(*each) && _rules.HasIngredients(*each);
    cells.push_back({isEnabled ? each->Icon : "", isEnabled ? "" : each->Icon,
                     _skins.IsBuildingWithSkin(each->Result.Thing.Uid)});
  }
  _view->SetCells(cells);
  _view->SelectTab(_currentTab);
  _view->ScrollTo(_positionsInTabs[_currentTab]);
  ShowRecipe();
  ShowSkins();
}

/// The price of the recipe. Where something is missing, a red text also tells how much the player has.
auto BeautifulBuildManager::GetResources(const items::Recipe& recipe) const
    -> std::vector<BeautifulBuildView::Resource> {
  std::vector<BeautifulBuildView::Resource> resources;
  for (const core::Ingredient& each : _rules.Price(recipe)) {
    const int there = _rules.Owned(each);
    const std::string amount = std::to_string(each.Amount);
    const std::string lacking = "<color=#FF8F80>" + std::to_string(there) + "/" + amount + "</color>";
    resources.push_back({each.Item->Icon, there < each.Amount ? lacking : amount});
  }
  return resources;
}

void BeautifulBuildManager::ShowRecipe() {
  const items::Recipe* const recipe = Recipe();
  if (!recipe) return;
  const std::string name = _localization.Get(recipe->Result.Thing.Uid, "Name");
  const std::string why = _rules.WhyNot(*recipe);
  ReplaceSignals::IsConditionsMet = why.empty();
  ReplaceSignals::IsEnoughResForBuild = _rules.HasIngredients(*recipe);
  if (ReplaceSignals::IsConditionsMet)
    _view->SetRecipe(name, GetResources(*recipe));
  else
    _view->SetRecipeNotLevelOk(name, why);
}

bool BeautifulBuildManager::MayChoose() const { return _isShow && core::Lessons::TutorialDone; }

void BeautifulBuildManager::OnTabSwitch(int tab) {
  if (!MayChoose() || tab == _currentTab) return;
  _currentTab = tab;
  Build();
}

void BeautifulBuildManager::OnSelect(int position) {
  if (!MayChoose() || position == _positionsInTabs[_currentTab]) return;
  _positionsInTabs[_currentTab] = position;
  Build();
}

void BeautifulBuildManager::Build() {
  const items::Recipe* const recipe = Recipe();
  if (!recipe || !recipe->Result.Item) return;
  _card.ChangeRecipe(*recipe);
  ShowRecipe();
  if (ReplaceSignals::IsEnoughResForBuild && ReplaceSignals::IsConditionsMet)
    return _wantCrafting.Fire(recipe->Uid);
  items::Cell cell;
  cell.Put(*recipe->Result.Item, _rules.HowMany(*recipe));
  _card.BuildNow(cell);
}

/// Shows the colours of the chosen building. A colour that isn't bought yet can be previewed, but not built.
void BeautifulBuildManager::ShowSkins() {
  const std::string& building = Recipe()->Result.Thing.Uid;
  const int selected = _skinsSelector.GetSelectedIndex(building);
  const std::vector<ui::SpriteColor> icons = _skins.GetSkinsIconUI(building, Recipe()->Icon);
  std::vector<bool> bought;
  for (int index = 1; index < static_cast<int>(icons.size()); ++index) bought.push_back(IsSkinBuy(index));
  _view->ShowSkins(icons, bought, selected);
  const auto skin = _skinsSelector.GetSelected(building);
  const bool isToBuy = skin && !IsSkinBuy(selected);
  ReplaceSignals::IsSkinOwned = !isToBuy;
  if (isToBuy) ReplaceSignals::IsEnoughResForBuild = false;
  _view->ShowSkinBuyButton(isToBuy && _rules.IsLevelEnough(*Recipe()), isToBuy ? skin->Cost : 0);
}

bool BeautifulBuildManager::IsSkinBuy(int index) const {
  const std::string& building = Recipe()->Result.Thing.Uid;
  const auto* const skins = _skins.GetSkinsForBuilding(building);
  if (index < 1 || !skins || index > static_cast<int>(skins->size())) return true;
  return _skinBuy.IsBought(building + "." + std::string(engine::NameOf((*skins)[index - 1].Color)));
}

void BeautifulBuildManager::OnSkinSelect(int index) {
  if (!_isShow) return;
  const std::string& building = Recipe()->Result.Thing.Uid;
  _skinsSelector.Select(building, index);
  ShowRecipe();
  ShowSkins();
  _builder.PreviewShow(building, !ReplaceSignals::IsEnoughResForBuild || !ReplaceSignals::IsConditionsMet);
}

void BeautifulBuildManager::OnSkinBuy() {
  const std::string building = Recipe()->Result.Thing.Uid;
  const auto skin = _skinsSelector.GetSelected(building);
  if (!skin) return;
  const int index = _skinsSelector.GetSelectedIndex(building);
  _dublons.DublonSubtract.Fire({.Value = skin->Cost,
                                .OnEnough =
                                    [=, this] {
                                      _skinBuy.SetBought(building + "." +
                                                         std::string(engine::NameOf(skin->Color)));
                                      OnSkinSelect(index);
                                    },
                                .Placement = "skin_buy"});
}

void BeautifulBuildManager::OnItemsRefresh() {
  if (!_isShow) return;
  ShowRecipe();
  ShowSkins();
}

}  // namespace game::stations
