#include "game/hud/HudButton.hpp"

#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/quests/EnabledButtonsInTutorialManager.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::hud {
namespace {

HudButtonView& Make(const std::string& name) {
  engine::Object* const prefab = engine::FindTemplate("HudButtons/" + name);
  if (!prefab || !prefab->Find<HudButtonView>())
    throw engine::BindingError("there is no template of a button HudButtons/" + name);
  auto& scene = engine::Bound<engine::Container>();
  return *ui::MakeView(scene, *prefab, ui::WindowType::Control).Find<HudButtonView>();
}

}  // namespace

COMPONENT(HudButtonView)

void HudButtonView::OnStarted() {
  UIAnimatorButton::OnStarted();
  _label->Set(_key);
}

void HudButtonView::OnFrame() {
  if (_loading && _loading->IsShown()) return;
  if (!_key.empty() && engine::Input::WentDown(_key)) Click();
}

void HudButtonView::Click() {
  if (IsBlocked()) return UISimpleButton::Click();
  _isFlashing = false;
  UIAnimatorButton::Click();
}

void HudButtonView::Block(bool on) {
  if (on == IsBlocked()) return;
  SetBlockedWithChangeTransparency(on);
  SetFlashing(_isFlashing);
}

void HudButtonView::SetFlashing(bool on) {
  _isFlashing = on;
  ShowSelect(on && !IsBlocked());
}

void HudButtonView::SetLook(size_t index) {
  for (size_t each = 0; each < _looks.size(); ++each) _looks[each]->SetActive(each == index);
}

HudButton::HudButton(const std::string& name) : _view(Make(name)) {}

void HudButton::Attach(engine::Object& parent) {
  _view->Owner().SetParent(&parent);
  _view->Owner().SetActive(true);
}

void HudButton::Listen() {
  Refresh();
  _view->ListenBlocked([this] { Refuse(); });
  _view->Listen([this] {
    const ui::Action press = [this] { Press(); };
    if (_view->Lesson().empty()) return press();
    _lessons.CheckAndExecute(_view->Lesson(), press);
  });
}

void HudButton::Refuse() {
  if (_situation.IsSwimming())
    _alertsShow.Fire("NotInWater");
  else if (core::SaveSwitches::SandboxEnabled)
    _alertsShow.Fire("NotInSandbox");
}

bool HudButton::RefuseIf(bool isPrevented, const char* notice) {
  if (isPrevented) _alertsShow.Fire(notice);
  return isPrevented;
}

void HudButton::Unlisten() {
  if (!_view) return;
  _view->Unlisten();
  _view->ListenBlocked(nullptr);
}

}  // namespace game::hud
