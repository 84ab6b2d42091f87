#pragma once

#include "engine/base/Lasting.hpp"
#include "game/construction/NewBuildFindConstructionPlace.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/stations/BeautifulBuildView.hpp"
#include "game/stations/CraftStudiedInfoManager.hpp"

namespace game::stations {

/// Lets the player change what is being built, and its colour, without opening the crafting window.
class BeautifulBuildManager : public ui::AbstractPanelManager<BeautifulBuildView, hud::IHud> {
 public:
  BeautifulBuildManager();

  std::string Uid() const override { return "BuildingMenu"; }
  void Listen() override;

 private:
  using Recipes = std::vector<const items::Recipe*>;

  void Show();
  void Hide();
  void OnTabSwitch(int tab);
  void OnSelect(int position);
  void OnSkinSelect(int index);
  void OnSkinBuy();
  void OnItemsRefresh();

  /// False while the menu is hidden, and during the lessons, which choose for the player.
  bool MayChoose() const;
  void ShowTab();
  void ShowRecipe();
  void ShowSkins();
  /// Lets the player place the chosen recipe's result. What can't be built now is only previewed.
  void Build();

  const items::Recipe* Recipe() const;
  Recipes RecipesOf(int tab) const;
  std::vector<BeautifulBuildView::Resource> GetResources(const items::Recipe& recipe) const;
  bool IsSkinBuy(int index) const;

  const items::Items& _items = engine::Bound();
  CraftStudiedInfoManager& _card = engine::Bound();
  RecipeRules& _rules = engine::Bound();
  core::WantCrafting& _wantCrafting = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  const progression::SkinsData& _skins = engine::Bound();
  progression::ISkinsSelector& _skinsSelector = engine::Bound();
  progression::SkinsBuyManager& _skinBuy = engine::Bound();
  construction::NewBuildProxyBuilder& _builder = engine::Bound();
  core::DublonSignals& _dublons = engine::Bound();
  construction::FindConstructionPlace& _findConstructionPlace = engine::Bound();

  const std::vector<std::string> _tabs = _items.GetAllTabs();
  std::vector<int> _positionsInTabs = std::vector<int>(_tabs.size());
  int _currentTab = 0;
  bool _isShow = false;
};

}  // namespace game::stations
