#include "game/ui/Tabs.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::ui {

COMPONENT(UITabSwitch)
COMPONENT(UITabSwitchGroup)
COMPONENT(UITabSwitch2)
COMPONENT(UITabsSwitcher)
COMPONENT(BeautifulBuildTab)

void UITabSwitch::ChooseSwitch() { SceneObjectHelpers::Activate(_highlight); }
void UITabSwitch::ResetSwitch() { SceneObjectHelpers::Deactivate(_highlight); }
void UITabSwitch::OnPointerUp(engine::PointerEvent& event) {
  if (!event.dragging) Do(_onClick, _uid);
}

void UITabSwitchGroup::Listen(const std::function<void(std::string)>& onClick) {
  for (const auto& tab : _switches) tab->Listen(onClick);
}
void UITabSwitchGroup::Unlisten() {
  for (const auto& tab : _switches) tab->Unlisten();
}
void UITabSwitchGroup::SetSwitch(const std::string& type) {
  for (const auto& tab : _switches) tab->CheckSwitch(type);
}
void UITabSwitchGroup::SetSwitchVisible(const std::string& type, bool active) {
  const auto tab = std::ranges::find(_switches, type, [](const auto& each) { return each->Uid(); });
  if (tab == _switches.end()) return engine::LogError("Не найдена вкладка " + type);
  (*tab)->Owner().SetActive(active);
}
void UITabSwitchGroup::SetMarks(const std::function<bool(const std::string&)>& isMarked) {
  for (const auto& tab : _switches) tab->SetMark(isMarked(tab->Uid()));
}
void UITabSwitchGroup::HideSwitches() {
  for (const auto& tab : _switches) tab->Owner().SetActive(false);
}

void UITabSwitch2::Listen(std::function<void(int)> onClick, int index) {
  _onClick = std::move(onClick);
  _index = index;
}
void UITabSwitch2::SetName(const std::string& name) { _name->SetText(name); }
void UITabSwitch2::Select(bool isSelected) { SceneObjectHelpers::SetActive(_highlight, isSelected); }
void UITabSwitch2::OnPointerUp(engine::PointerEvent& event) {
  if (!event.dragging) Do(_onClick, _index);
}

void UITabsSwitcher::Listen(std::function<void(int)> action) {
  _action = std::move(action);
  for (size_t index = 0; index < _tabs.size(); ++index)
    _tabs[index]->Listen([this](int tab) { Select(tab); }, static_cast<int>(index));
}
void UITabsSwitcher::Unlisten() {
  _action = nullptr;
  for (const auto& tab : _tabs) tab->Unlisten();
}
void UITabsSwitcher::Select(int index) {
  if (!_action) return;
  Do(_action, index);
  RefreshSelect(index);
}
void UITabsSwitcher::SetTabName(const std::string& name, int index) {
  if (index < static_cast<int>(_tabs.size()) && _tabs[index]) _tabs[index]->SetName(name);
}
void UITabsSwitcher::RefreshSelect(int index) {
  for (size_t tab = 0; tab < _tabs.size(); ++tab) _tabs[tab]->Select(static_cast<int>(tab) == index);
}

void BeautifulBuildTab::SetName(const std::string& name) { _name->SetText(name); }
void BeautifulBuildTab::Select(bool isSelect) {
  SceneObjectHelpers::ShowEither(_selectBack, _normalBack, isSelect);
}

}  // namespace game::ui
