// The building menu: a row of constructions, and the price and the colours of the chosen one.
#pragma once

#include "game/stations/UICraftStudiedInfoPanel.hpp"
#include "game/ui/List.hpp"
#include "game/ui/ScrollToObject2.hpp"
#include "game/ui/Tabs.hpp"

namespace game::stations {

class BeautifulBuildView : public ui::AbstractPanel {
 public:
  struct Cell {
    std::string Icon, Faint;  // the icon: `Faint` if the construction can't be built now, else `Icon`
    bool Skins = false;
    FIELDS(Cell, Icon, Faint, Skins)
  };
  struct Resource {
    std::string Icon, Amount;
    FIELDS(Resource, Icon, Amount)
  };
  struct Actions {
    std::function<void(int)> Select, Tab, Skin;
    ui::Action BuySkin;
  };

  void Listen(const Actions& actions);
  void Unlisten() override;
  void Show(bool show) { _panel->SetActive(show); }

  /// While `on`, hides all controls that choose another construction.
  void SetTutorialBlock(bool on);
  void SetTabs(const std::vector<std::string>& names);
  void SelectTab(int tab);
  void SetCells(const std::vector<Cell>& cells) { _recipes->Show(cells); }
  void ScrollTo(int position) { _scroll->ScrollTo(position); }

  void SetRecipe(const std::string& name, const std::vector<Resource>& resources);
  void SetRecipeNotLevelOk(const std::string& name, const std::string& why);

  /// Without `icons`, hides the colours. The first icon is the plain look.
  void ShowSkins(const std::vector<ui::SpriteColor>& icons, const std::vector<bool>& bought, int selected);
  void ShowSkinBuyButton(bool isShow, int cost);

 private:
  void OnFrame() override;

  engine::Ref<engine::Object> _panel;
  engine::Ref<engine::Object> _skinsMark;  // shown when the chosen construction has other colours
  engine::Ref<ui::List> _recipes, _resources;
  engine::Ref<ui::ScrollToObject2> _scroll;
  std::vector<engine::Ref<ui::BeautifulBuildTab>> _tabs;
  std::vector<engine::Ref<engine::Object>> _choice;  // what `SetTutorialBlock` hides
  engine::Ref<engine::Label> _name, _why;
  engine::Ref<SkinViewInCraft> _skins;
  engine::Ref<ui::UISimpleButton> _buySkin;
  engine::Ref<engine::Label> _skinCost;
  FIELDS(BeautifulBuildView, _panel, _skinsMark, _recipes, _resources, _scroll, _choice, _tabs, _name, _why,
         _skins, _buySkin, _skinCost)

  Actions _actions;
  int _tab = 0, _tabCount = 0, _skin = 0, _skinCount = 0;
};

}  // namespace game::stations
