#include "game/hud/CommonHudButtons.hpp"

#include "game/construction/NewBuildFindConstructionPlace.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/hud/PhotoMode.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/MovementController.hpp"
#include "game/startup/PauseWindow.hpp"
#include "game/ui/WindowKeys.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/CraftingWindows.hpp"

namespace game::hud {

PauseButton::PauseButton() : HudButton("Settings") {
  engine::Bound<ui::WindowKeys>().SetKey<startup::UIPauseView>(Key());
}

void PauseButton::Press() {
  if (player::ArmsDrawer::IsPickUpAction || RefuseIfHookOut()) return;
  _situation.SetScreenState(core::ScreenState::Pause);
  _windows.Window<startup::PauseManager>().Fire();
}

void PhotoButton::Press() {
  if (_situation.IsBuilding() || RefuseIfHookOut()) return;
  _disableFishing.Fire();
  _windows.Window<PhotoModeManager>().Fire();
}

BackpackButton::BackpackButton() : HudButton("Backpack") {
  engine::Bound<ui::WindowKeys>().SetKey<windows::UIBackpackView>(Key());
}

void BackpackButton::Refresh() {
  _view->Show(!_situation.IsBuilding());
  _view->Block(core::SaveSwitches::SandboxEnabled || _situation.IsSwimming());
}

void BackpackButton::Press() {
  if (_situation.IsSwimming() || _situation.IsPaused() || RefuseIfHookOut()) return;
  if (_situation.IsBuilding()) _replace.Reset.Fire();
  _situation.SetScreenState(core::ScreenState::Backpack);
  _disableFishing.Fire();
  _windows.Window<windows::BackpackManager, std::string>().Fire("InventoryInfoNEW");
}

CraftingButton::CraftingButton() : HudButton("Crafting") {
  engine::Bound<ui::WindowKeys>().SetKey<windows::UICraftingView>(Key());
}

void CraftingButton::Refresh() {
  _view->Show(!_situation.IsBuilding());
  _view->Block(!core::SaveSwitches::SandboxEnabled && _situation.IsSwimming());
}

void CraftingButton::Press() {
  if (RefuseIfAttacked()) return;
  _disableFishing.Fire();
  if (_situation.IsSwimming() || _situation.IsPaused() || RefuseIfHookOut()) return;
  if (_situation.IsBuilding()) _replace.Reset.Fire();
  _situation.SetScreenState(core::ScreenState::Crafting);
  const std::string& lesson = *core::Lessons::TutorialStation;
  _windows.Window<windows::CraftingStudiedManager, windows::CraftOpenValue>().Fire(
      {.Recipe = lesson.empty() ? _recipe : lesson});
}

void CraftingButton::Suggest(const std::string& recipe) {
  _recipe = recipe;
  SetFlashing(!recipe.empty());
}

void JumpButton::Refresh() {
  _view->Owner().SetActive(!_situation.IsBuilding());
  _view->SetLook(_movement.IsSwim() ? 1 : 0);
}

void JumpButton::Press() {
  if (!_movement.IsSwim()) _movement.Jump();
}

void MoveButton::Refresh() {
  _view->Owner().SetActive(!_situation.IsBuilding() && !_situation.IsAshore() && core::Lessons::TutorialDone);
}

void MoveButton::Press() {
  if (player::ArmsDrawer::IsPickUpAction || _condition->Value() != construction::ReplaceCondition::None)
    return;
  if (RefuseIfAttacked() || RefuseIfHookOut() || RefuseIf(_situation.IsSwimming(), "NotInWater")) return;
  _disableFishing.Fire();
  _replace.Init.Fire();
}

void MagnetButton::Refresh() {
  _view->Owner().SetActive(_situation.IsBuilding());
  _view->SetLook(_mode.IsAutoModeEnable() ? 0 : 1);
}

void MagnetButton::Press() {
  const bool on = !_mode.IsAutoModeEnable();
  _mode.SetAutoModeEnable(on);
  if (on)
    _alertsHide.Fire(core::AlertTypes::Second);
  else
    _alertsShow.Fire("AutobuildDisable");
}

}  // namespace game::hud
