// The building menu: what can be built next in a row at the lower edge, above it what the chosen piece costs,
// and the colours that it comes in.
#pragma once

#include "game/stations/UICraftStudiedInfoPanel.hpp"
#include "game/ui/List.hpp"
#include "game/ui/ScrollToObject2.hpp"
#include "game/ui/Tabs.hpp"

namespace game::stations {

class BeautifulBuildView : public ui::AbstractPanel {
 public:
  struct Cell {
    std::string Icon, Faint;  // one of them: the second while it can't be built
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

  /// Leaves away everything that leads to other constructions.
  void SetTutorialBlock(bool on);
  void SetTabs(const std::vector<std::string>& names);
  void SelectTab(int tab);
  void SetCells(const std::vector<Cell>& cells) { _recipes->Show(cells); }
  void ScrollTo(int position) { _scroll->ScrollTo(position); }

  void SetRecipe(const std::string& name, const std::vector<Resource>& resources);
  void SetRecipeNotLevelOk(const std::string& name, const std::string& why);

  /// None hides them; the first one is the plain look.
  void ShowSkins(const std::vector<ui::SpriteColor>& icons, const std::vector<bool>& bought, int selected);
  void ShowSkinBuyButton(bool isShow, int cost);

 private:
  void OnFrame() override;

  engine::Ref<engine::Object> _panel;
  engine::Ref<engine::Object> _skinsMark;  // on the frame in the middle
  engine::Ref<ui::List> _recipes, _resources;
  engine::Ref<ui::ScrollToObject2> _scroll;
  std::vector<engine::Ref<ui::BeautifulBuildTab>> _tabs;
  std::vector<engine::Ref<engine::Object>> _choice;  // of what to build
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
