#include "game/hud/HudControlsManager.hpp"

#include "game/core/D.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/hud/PhotoMode.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/save/UpdateManager.hpp"
#include "game/startup/PauseManager.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "game/windows/ExitFromGame.hpp"

namespace game::hud {
namespace {

using core::PositionType;

bool IsSandbox() { return core::SaveSwitches::SandboxEnabled; }

}  // namespace

HudControlsManager::HudControlsManager() {
  auto& observers = engine::Bound<core::ObserverManager>();
  _replaceCondition = observers.GetObserver<construction::ReplaceCondition>("ReplaceCondition");
  _playerPosition = observers.GetObserver<PositionType>("PlayerPosition");
  observers.RegisterObservable(_screenState);
  observers.RegisterObservable(_useActivity);
  _signals.Message.Listen(&*_view, &UIHudControlsPanel::ShowItemGet);
  _signals.Pause.Listen(this, &HudControlsManager::OnPauseInGame);
  _tells.Replace.Init.Listen(this, &HudControlsManager::OnInitReplace);
  _tells.Replace.Craft.Listen(this, &HudControlsManager::OnInitReplace);
  _tells.Replace.Reset.Listen(this, &HudControlsManager::OnResetReplace);
  _signals.OnIsland.Listen(this, &HudControlsManager::OnPlayerOnIsland);
  _signals.DoveFree.Listen(this, &HudControlsManager::OnRemoteDoveFree);
  _playerPosition->Update.Listen(this, &HudControlsManager::OnPlayerPosition);
  _activities.Init(_view->GetAmountActionButtons(), _belt);
  BlockButtons();
}

void HudControlsManager::Listen() {
  if (save::UpdateManager::IsUpdateGame && quests::EventQuestStarter::TutorialDone)
    _signals.Statistics.Fire("quest.end.EventQuest.Workshop2", 1);
  _tells.OpenWindow.Fire("Hud", true);
  if (std::exchange(_listen, true)) return;
  _tells.Screen.Listen(&*_view, &UIHudControlsPanel::OnScreenStateChange);
  Show(core::ScreenState::None);
  _signals.LockInput.Listen(this, &HudControlsManager::OnLockInput);
  BindView();
  _signals.Swimming.Listen(this, &HudControlsManager::OnSwimming);
  _signals.OpenStation.Listen(this, &HudControlsManager::OnOpenStation);
  _signals.Statistics.Listen(this, &HudControlsManager::OnStatistics);
  _signals.Shark.Listen(this, &HudControlsManager::OnSharkAttacked);
  _signals.Press.Listen(this, &HudControlsManager::OnPressButton);
  _signals.Slot.Listen(this, &HudControlsManager::OnSwitchToSlot);
  _signals.Bunker.Listen(this, &HudControlsManager::OnBunker);
  player::ArmsDrawer::Reload.Listen(this, &HudControlsManager::OnReload);
  StartFlashing(false);
  engine::Later(*_view, 0.5, [this] {
    if (_music && _position.IsPlayerOnDove()) _music->Play(startup::MusicType::Main, true);
  }).RealTime();
}

void HudControlsManager::Unlisten() {
  if (!std::exchange(_listen, false)) return;
  _signals.LockInput.Leave(this, &HudControlsManager::OnLockInput);
  _backKey.Unlisten();
  if (_view) {
    _view->Unlisten();
    _tells.Screen.Leave(&*_view, &UIHudControlsPanel::OnScreenStateChange);
  }
  _signals.Swimming.Leave(this, &HudControlsManager::OnSwimming);
  _signals.OpenStation.Leave(this, &HudControlsManager::OnOpenStation);
  _signals.Statistics.Leave(this, &HudControlsManager::OnStatistics);
  _signals.Shark.Leave(this, &HudControlsManager::OnSharkAttacked);
  _signals.Press.Leave(this, &HudControlsManager::OnPressButton);
  _signals.Slot.Leave(this, &HudControlsManager::OnSwitchToSlot);
  _signals.Bunker.Leave(this, &HudControlsManager::OnBunker);
  player::ArmsDrawer::Reload.Leave(this, &HudControlsManager::OnReload);
}

void HudControlsManager::BindView() {
  const auto call = [this](void (HudControlsManager::*handler)()) {
    return [=, this] { (this->*handler)(); };
  };
  _view->Listen(_joys.Joys(),
                {.OnTestButton = [this](const SpecialButtonValue& value) { _gate.CheckAndExecute(value); },
                 .OnPause = call(&HudControlsManager::OnPause),
                 .OnPhoto = call(&HudControlsManager::OnPhoto),
                 .OnMap = call(&HudControlsManager::OnMap),
                 .OnBackpack = call(&HudControlsManager::OnBackpack),
                 .OnCrafting = call(&HudControlsManager::OnCraftingButton),
                 .OnReplace = call(&HudControlsManager::OnReplace),
                 .OnJump = call(&HudControlsManager::OnJump),
                 .OnChangeMode = call(&HudControlsManager::OnChangeMode),
                 .OnBlocked = call(&HudControlsManager::OnBlocked),
                 .OnPress = [this](int index, bool pressed,
                                   engine::PointerEvent* finger) { OnPress(index, pressed, finger); }});
  _view->ActivateActionButton(_currentActiveButton);
  _backKey.Listen(call(&HudControlsManager::OnExit));
}

void HudControlsManager::Show(core::ScreenState state) {
  _screenState->SetValue(state);
  _tells.Screen.Fire(state);
}

void HudControlsManager::OnPause() {
  if (IsUseActivity() || player::ArmsDrawer::IsPickUpAction) return;
  Show(core::ScreenState::Pause);
  _windows.Window<startup::PauseManager>().Fire();
}

void HudControlsManager::OnBackpack() {
  if (IsUseActivity() || _isSwim || _isPauseInGame) return;
  if (_isReplace) _tells.Replace.Reset.Fire();
  Show(core::ScreenState::Backpack);
  _tells.DisableFishing.Fire();
  _windows.Window<windows::BackpackManager, std::string>().Fire("InventoryInfoNEW");
}

void HudControlsManager::OnCraftingButton() {
  if (_isSharkAttacked) return;
  _tells.DisableFishing.Fire();
  OnCrafting(std::string(_flashing.SelectorItem()));
  _view->SelectCraftButton(false);
}

void HudControlsManager::OnCrafting(const std::string& item) {
  if (_isSharkAttacked || IsUseActivity() || _isSwim || _isPauseInGame) return;
  if (_isReplace) _tells.Replace.Reset.Fire();
  CraftOpen(item);
}

void HudControlsManager::CraftOpen(const std::string& item) {
  Show(core::ScreenState::Crafting);
  _windows.Window<windows::CraftingStudiedManager, windows::CraftOpenValue>().Fire({.Recipe = item});
}

void HudControlsManager::OnPhoto() {
  if (_isReplace || IsUseActivity()) return;
  _tells.DisableFishing.Fire();
  _windows.Window<PhotoModeManager>().Fire();
}

void HudControlsManager::OnJump() {
  if (!_movement.IsSwim()) _movement.Jump();
}

void HudControlsManager::OnReplace() {
  if (_isSharkAttacked || _isSwim || IsUseActivity() || player::ArmsDrawer::IsPickUpAction) return;
  if (_replaceCondition->Value() != construction::ReplaceCondition::None) return;
  _tells.DisableFishing.Fire();
  _tells.Replace.Init.Fire();
}

void HudControlsManager::OnChangeMode() {
  const bool on = !_changeMode.IsAutoModeEnable();
  _changeMode.SetAutoModeEnable(on);
  _view->SetChangeModeButton(on);
  if (on)
    _tells.AlertsHide.Fire(core::AlertTypes::Second);
  else
    _tells.AlertsShow.Fire("AutobuildDisable");
}

void HudControlsManager::OnExit() {
  if (_isReplace) return;  // the panel of that mode ends it
  if (_screenState->Value() == core::ScreenState::None)
    _windows.Window<windows::ExitFromGameManager>().Fire();
}

void HudControlsManager::OnMap() {
  const auto because = [](const auto&... reason) {
    core::D::Log("[Poldra] HudControlsManager OnMap", reason...);
  };
  because();
  if (_isSharkAttacked) return because("_isSharkAttacked");
  if (IsTutorialAndNoQuestToSwim()) return because("IsTutorialAndNoQuestToSwim");
  if (IsNeedLevelForHome()) {
    because("IsNeedLevelForHome");
    if (_inBunker) return;
    _tells.GoHome.Fire();
    return _view->SelectMapButton(false);
  }
  if (_positionPlayerInWorld == PositionType::EnemyAnchor && _isRemoteDoveFree) {
    because("EnemyAnchor & _isRemoteDoveFree");
    _windows.Window<map::BackToMapPopupManager, ui::Action>().Fire([this] { _remoteDove.ReturnFromDove(); });
    return _view->SelectMapButton(false);
  }
  if (!IsNeedLevelForMap()) return because("!IsNeedLevelForMap");
  _tells.DisableFishing.Fire();
  _tells.AlertsHide.Fire(core::AlertTypes::First);
  _tells.OpenMap.Fire(bundles::StartLoadingCondition::GoOnIsland);
  const glm::vec3 place = _movement.GetPosition();
  if (place.y <= 0) _movement.SetPosition(place + glm::vec3(0, 1, 0));
}

bool HudControlsManager::IsTutorialAndNoQuestToSwim() const {
  if (quests::EventQuestStarter::TutorialDone) return false;
  for (const char* const quest : {"Quest12", "IslandReturn", "RemoteDoveRun", "IslandRun", "IslandDrop"})
    if (_quests.IsActive(quest)) return false;
  return true;
}

bool HudControlsManager::IsNeedLevelForHome() const {
  if (!_movement.IsOnIsland() || _isPauseInGame || _positionPlayerInWorld == PositionType::EnemyAnchor)
    return false;
  return !_quests.IsActive("IslandDrop") || _position.PlayerPosition().Kelvar.Point.Id != 1;
}

bool HudControlsManager::IsNeedLevelForMap() const {
  return _positionPlayerInWorld == PositionType::EnemyAnchor ||
         (!_movement.IsSwimOrJumpFromSwim() && !_movement.IsOnIsland() && !IsSandbox() &&
          _dove.IsItemAlreadyBuild("Radar"));
}

void HudControlsManager::Step() {
  const bool map = IsNeedLevelForMap(), home = IsNeedLevelForHome();
  _view->ShowButtons(map, home, !_isPlayerOnIsland);
  if (std::exchange(_hasWay, map || home) != _hasWay) BlockButtons();
  _view->ShowJumpButton(!_movement.IsSwim());
  const std::vector<bool> uses = _activities.GetUses();
  for (int index = 0; index < _view->GetAmountActionButtons(); ++index) {
    const std::string& icon = _activities.GetActiveIcons()[index];
    if (icon.empty())
      _view->SetAction(index, "icon_button_0" + std::to_string(index + 1), false, 0);
    else
      _view->SetAction(index, icon, uses[index], _activities.GetDurability(index));
    _view->SetAmmo(index, _activities.GetAmountAmmo(index));
  }
  _view->SetBlink(0, _activities.IsBlinkingIcon());
}

void HudControlsManager::OnPress(int index, bool pressed, engine::PointerEvent* finger) {
  if (_isPauseInGame) return;
  if (finger) _view->LookTouchpad().OnActivityPresed(*finger);
  if (!pressed || !_activities.PressButton(index)) return;
  for (int cell = 0; cell < _belt.Length(); ++cell) _belt.Cells()[cell]->Selected = cell == index;
  _belt.Fire();
  _view->ActivateActionButton(index);
  _currentActiveButton = index;
}

void HudControlsManager::OnPressButton(core::TypeButtons button) {
  _view->PressActionButton(button == core::TypeButtons::Active
                               ? _currentActiveButton
                               : (button == core::TypeButtons::First ? 0 : 1));
}

void HudControlsManager::OnSwitchToSlot(int index) {
  if ((index == 0 || index == 1) && index != _currentActiveButton) _view->PressActionButton(index);
}

void HudControlsManager::OnPlayerPosition(PositionType position) {
  SetPlayerOnIsland(core::IsOnIsland(position) && !IsSandbox());
  _positionPlayerInWorld = IsSandbox() ? PositionType::Anchor : position;
  PlayerPosition = _positionPlayerInWorld;
  BlockButtons();
}

void HudControlsManager::OnPlayerOnIsland(bool onIsland, core::Index index) {
  SetPlayerOnIsland(onIsland);
  _flashing.SetIsland(index);
}

void HudControlsManager::SetPlayerOnIsland(bool onIsland) {
  _isPlayerOnIsland = onIsland;
  _flashing.SetPlayerOnIsland(onIsland);
}

void HudControlsManager::OnSwimming(bool swim) {
  _isSwim = swim;
  _view->SetPower(0);
  BlockButtons();
}

void HudControlsManager::OnRemoteDoveFree(bool free) {
  _isRemoteDoveFree = free;
  BlockButtons();
}

void HudControlsManager::OnBunker(bool start, const std::string&) {
  _inBunker = start;
  BlockButtons();
}

void HudControlsManager::BlockButtons() {
  const PositionType position = _positionPlayerInWorld;
  if (IsSandbox()) {
    _view->SetBlockForButtons(false, true, true);
    return _view->VisiblePhotoButton(true);
  }
  const bool isHeld = position == PositionType::EnemyAnchor && !_isRemoteDoveFree;
  _view->SetBlockForButtons(_isSwim, !_hasWay || _inBunker || isHeld, _isSwim);
  _view->VisiblePhotoButton(!core::IsOnIsland(position));
}

void HudControlsManager::OnBlocked() {
  if (_isSwim)
    _tells.AlertsShow.Fire("NotInWater");
  else if (!_hasWay)
    _tells.AlertsShow.Fire("NoRadar");
}

void HudControlsManager::SetReplace(bool on) {
  _isReplace = on;
  _view->ShowActionButtons(!on);
  _view->ShowAroundButtons(!on);
  _view->EnableChangeModeButton(on);
  if (on) _view->SetChangeModeButton(_changeMode.IsAutoModeEnable());
}

void HudControlsManager::OnSharkAttacked(bool attack) {
  _isSharkAttacked = attack;
  _tells.Replace.Reset.Fire();
}

void HudControlsManager::OnLockInput(float seconds) {
  _view->Unlisten();
  _backKey.Unlisten();
  engine::Later(*_view, seconds, [this] {
    if (_listen) BindView();  // a window may have opened meanwhile
  }).RealTime();
}

void HudControlsManager::OnOpenStation(stations::UIStationComponent& station) {
  if (!_isSharkAttacked && !_isReplace && !_isSwim && station.Station == "Radar") OnMap();
}

void HudControlsManager::OnStatistics(const std::string& key, double amount) {
  if (key.starts_with("show.damage.")) _view->ShowEnemyDamage(static_cast<int>(amount));
}

void HudControlsManager::ShowWaitMapButton(bool show, const ui::Action&) {
  _view->ShowWaitingMapButton(show && !IsSandbox(), [this] { OnMap(); });
}

}  // namespace game::hud
