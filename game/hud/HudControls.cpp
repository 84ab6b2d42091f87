#include "game/hud/HudControls.hpp"

#include "engine/app/Window.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/quests/Interactable.hpp"

namespace game::hud {

COMPONENT(UIHudControlsPanel)

void UIHudControlsPanel::Listen(ui::JoysPlayer& player, Handlers handlers) {
  _handlers = std::move(handlers);
  _jumpButton->Listen(_handlers.OnJump);
  _openWindow->Fire("Shop", false);
  _joystickLook->Listen([&](float x) { player.Yaw.Set(x); }, [&](float y) { player.Pitch.Set(y); });
  _joystickMove->Listen([&](float x) { player.Sideways.Set(x); }, [&](float y) { player.Straight.Set(y); });
  for (int index = 0; index < GetAmountActionButtons(); ++index)
    _actionButtons[index]->Listen(index, _handlers.OnPress);
  _settingsButton->Listen(_handlers.OnPause);
  _photoButton->Listen(_handlers.OnTestButton, _handlers.OnPhoto);
  _mapButton->Listen(_handlers.OnTestButton, _handlers.OnMap);
  _backpackButton->Listen(_handlers.OnTestButton, _handlers.OnBackpack);
  _craftingButton->Listen(_handlers.OnTestButton, _handlers.OnCrafting);
  for (SpecialButtonForHUD* button : {&*_mapButton, &*_backpackButton, &*_craftingButton})
    button->ListenBlocked(_handlers.OnBlocked);
  _replaceButton->Listen(_handlers.OnReplace);
  _changeModeButton->Listen(_handlers.OnChangeMode);
  _replaceButton->Owner().SetActive(quests::EventQuestStarter::TutorialDone);
  _damageText->SetText("");
  engine::Window::SetPointerHeld(true);
  _listens = true;
  Run(RunTutorial());
}

engine::Routine UIHudControlsPanel::RunTutorial() {
  co_await engine::NextFrame{};
  if (!UITutorialView::IsStart) co_return;
  _joystickMove->OnTouch.Leave(this, &UIHudControlsPanel::OnFirstMove);
  _joystickMove->OnTouch.Listen(this, &UIHudControlsPanel::OnFirstMove);
  _tutorialView->Listen();
  _tutorialView->StartTutorial();
}

void UIHudControlsPanel::OnFirstMove() {
  _joystickMove->OnTouch.Leave(this, &UIHudControlsPanel::OnFirstMove);
  engine::Later(*this, 2, [this] {
    _joystickMove->StopMove();
    _stepDone->Fire("Move");
  }).RealTime();
}

void UIHudControlsPanel::Unlisten() {
  _listens = false;
  _handlers = {};
  _joystickLook->StopMove();
  _joystickLook->Unlisten();
  _joystickMove->StopMove();
  _joystickMove->Unlisten();
  for (ui::UISimpleButton* button : std::initializer_list<ui::UISimpleButton*>{
           &*_jumpButton, &*_settingsButton, &*_photoButton, &*_mapButton, &*_backpackButton,
           &*_craftingButton, &*_replaceButton, &*_changeModeButton})
    button->Unlisten();
  for (const auto& button : _actionButtons) button->Unlisten();
  engine::Window::SetPointerHeld(false);
}

void UIHudControlsPanel::OnFrame() {
  if (!_listens) return;
  for (int index = 0; index < GetAmountActionButtons(); ++index)
    if (engine::Input::WentDown(std::to_string(index + 1))) PressActionButton(index);
  // The mouse looks around until Alt frees it for the buttons.
  if (engine::Input::WasTapped("Left Alt")) engine::Window::SetPointerHeld(!engine::Window::IsPointerHeld());
}

void UIHudControlsPanel::SetAction(int index, const std::string& icon, bool use, float durability) {
  UIControlButton& button = *_actionButtons.at(index);
  button.SetSprite(icon, use);
  button.SetDurability(durability);
}

void UIHudControlsPanel::ActivateActionButton(int index) {
  for (int each = 0; each < GetAmountActionButtons(); ++each)
    _actionButtons[each]->SetButtonMain(each == index);
}

void UIHudControlsPanel::PressActionButton(int index) {
  _actionButtons.at(index)->AwaitReload();
  ui::Do(_handlers.OnPress, index, true, nullptr);
}

void UIHudControlsPanel::ShowActionButtons(bool show) {
  for (const auto& button : _actionButtons)
    if (button->Owner().IsActiveItself() != show) button->Show(show);
}

void UIHudControlsPanel::SetInteractable(const std::string& uid) {
  for (const auto& button : _actionButtons)
    if (auto* target = button->Owner().Find<quests::InteractableComponent>()) target->SetComponentUid(uid);
}

void UIHudControlsPanel::StartReload(float delay) {
  for (const auto& reload : _reloads)
    if (reload->Owner().IsActive()) reload->StartProgress(delay);
}

void UIHudControlsPanel::ShowAroundButtons(bool show) {
  _backpackButton->Show(show);
  _craftingButton->Show(show);
  _mapButton->Show(show);
  _jumpButton->Owner().SetActive(show);
}

void UIHudControlsPanel::ShowButtons(bool showMap, bool showHome, bool showReplace) {
  if (_mapButton->Owner().IsActive()) {
    _iconHome->SetActive(showHome);
    _iconMap->SetActive(showMap && !showHome);
    _iconLock->SetActive(!showMap && !showHome);
  }
  _replaceButton->Owner().SetActive(showReplace && !_changeModeButton->Owner().IsActive() &&
                                    quests::EventQuestStarter::TutorialDone);
}

void UIHudControlsPanel::EnableChangeModeButton(bool on) {
  _changeModeButton->Owner().SetActive(on);
  _replaceButton->Owner().SetActive(!on && quests::EventQuestStarter::TutorialDone);
}

void UIHudControlsPanel::SetBlockForButtons(bool craft, bool map, bool backpack) {
  _craftingButton->SetBlockedWithChangeTransparency(craft);
  _mapButton->SetBlockedWithChangeTransparency(map);
  _backpackButton->SetBlockedWithChangeTransparency(backpack);
}

void UIHudControlsPanel::ShowWaitingMapButton(bool show, ui::Action onClick) {
  _waitLoadingMapButton->Owner().SetActive(show);
  _otherButtons->SetActive(!show);
  _waitLoadingMapButton->Listen(std::move(onClick));
}

void UIHudControlsPanel::ShowEnemyDamage(int amount) {
  _damageText->SetText(std::to_string(amount));
  _damageAnimator->SetTrigger("Damage");
}

void UIHudControlsPanel::OnScreenStateChange(core::ScreenState state) {
  _damageText->SetText("");
  if (state != core::ScreenState::None) _joystickMove->StopMove();
}

}  // namespace game::hud
