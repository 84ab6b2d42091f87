#include "game/stations/BeautifulBuildView.hpp"

#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"

namespace game::stations {

COMPONENT(BeautifulBuildView)

void BeautifulBuildView::Listen(const Actions& actions) {
  _actions = actions;
  _recipes->Listen([this](int position) { ScrollTo(position); });
  _scroll->Listen(actions.Select);
  for (size_t tab = 0; tab < _tabs.size(); ++tab) _tabs[tab]->Listen(actions.Tab, static_cast<int>(tab));
  _buySkin->Listen(actions.BuySkin);
}

void BeautifulBuildView::Unlisten() {
  _actions = {};
  _recipes->Unlisten();
  _scroll->Unlisten();
  for (const auto& tab : _tabs) tab->Unlisten();
  _buySkin->Unlisten();
}

void BeautifulBuildView::SetTutorialBlock(bool on) {
  for (const auto& part : _choice) part->SetActive(!on);
}

void BeautifulBuildView::SetTabs(const std::vector<std::string>& names) {
  _tabCount = static_cast<int>(std::min(names.size(), _tabs.size()));
  for (int tab = 0; tab < static_cast<int>(_tabs.size()); ++tab) {
    _tabs[tab]->Owner().SetActive(tab < _tabCount);
    if (tab < _tabCount) _tabs[tab]->SetName(names[tab]);
  }
}

void BeautifulBuildView::SelectTab(int tab) {
  _tab = tab;
  for (int each = 0; each < _tabCount; ++each) _tabs[each]->Select(each == tab);
}

void BeautifulBuildView::SetRecipe(const std::string& name, const std::vector<Resource>& resources) {
  _name->SetText(name);
  _why->Owner().SetActive(false);
  _resources->Show(resources);
}

void BeautifulBuildView::SetRecipeNotLevelOk(const std::string& name, const std::string& why) {
  SetRecipe(name, {});
  _why->Owner().SetActive(true);
  _why->SetText(why);
}

void BeautifulBuildView::ShowSkins(const std::vector<ui::SpriteColor>& icons, const std::vector<bool>& bought,
                                   int selected) {
  _skin = selected;
  _skinCount = static_cast<int>(icons.size());
  _skinsMark->SetActive(!icons.empty());
  _skins->SetSkins(icons, [this](int skin) { ui::Do(_actions.Skin, skin); });
  _skins->SetPurchasedState(bought);
  _skins->Select(selected);
}

void BeautifulBuildView::ShowSkinBuyButton(bool isShow, int cost) {
  _buySkin->Owner().SetActive(isShow);
  _skinCost->SetText(std::to_string(cost));
}

void BeautifulBuildView::OnFrame() {
  if (!_panel->IsActive()) return;
  if (engine::Input::WentDown("Tab") && _tabCount > 0) ui::Do(_actions.Tab, (_tab + 1) % _tabCount);
  if (engine::Input::WentDown("Q") && _skinCount > 0) ui::Do(_actions.Skin, (_skin + 1) % _skinCount);
}

}  // namespace game::stations
