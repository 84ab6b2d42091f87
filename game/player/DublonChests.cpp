#include "game/player/DublonChests.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.hpp"
#include "game/shop/PlayersAsBuyers.hpp"
#include "game/windows/SuperboxManager.hpp"

namespace game::player {

using progression::TypeRewardsButton;

void DublonChestExe::Open() {
  _isLastSuccess = false;
  if (IsMaxBuild()) {
    _alertsShow.Fire("DublonChestMax");
    return OnBuildCancel();
  }
  if (_windows.OpenWindows() <= 1 && !_movementController.IsSwimOrJumpFromSwim())
    Build();
  else
    OnBuildCancel();
}

bool DublonChestExe::IsMaxBuild() const {
  constexpr int kMost = 5;
  const auto all = _build.GetAll();
  return std::count_if(all.begin(), all.end(), [](const auto& building) {
           return engine::Contains(building.Value->Uid, "DublonChest");
         }) >= kMost;
}

void DublonChestExe::Build() {
  _cell.Set(&_items.Get(Uid()), 1);
  _craft.CurrentTab.clear();
  _replaceSignals.Craft.Fire();
  _isBlocked = true;
  _armsSwitcher.Fire(engine::FromName<TypeArms>(Uid()).value());
  _craftBuilding.Fire(
      &_cell, [this] { OnBuildSuccess(); }, [this] { OnBuildCancel(); }, false);
}

void DublonChestExe::OnBuildCancel() {
  if (std::exchange(_isBlocked, false)) _armsSwitcher.Fire(TypeArms::Ordinary);
  if (!std::exchange(_isLastSuccess, true) && _onClose) _onClose(Uid());
}

DublonChestSpecial2Exe::DublonChestSpecial2Exe() {
  engine::Bound<core::EndGameTimer>().Listen(this, &DublonChestSpecial2Exe::Tick);
  engine::Bound<core::SharkAttacked>().Listen(this, &DublonChestSpecial2Exe::OnSharkAttacked);
  _unfoldButton.ListenButton(TypeRewardsButton::Chest, [this] { OnDubli(); });
}

void DublonChestSpecial2Exe::Open() {
  constexpr double kSeconds = 120;
  _dublonTimeOut = engine::clock::Real() + kSeconds;
  _unfoldButton.EnableButton(TypeRewardsButton::Chest, true);
  _unfoldButton.SetMain(TypeRewardsButton::Chest);
  StartTick();
}

void DublonChestSpecial2Exe::StartTick() {
  _unfoldButton.SetTime(TypeRewardsButton::Chest,
                        static_cast<int>(std::lround(_dublonTimeOut - engine::clock::Real())));
  _timerId = _gameTimer.StartWithoutSave(1, false, false);
}

void DublonChestSpecial2Exe::Tick(int timerId) {
  if (_timerId == 0 || timerId != _timerId) return;
  if (_dublonTimeOut - engine::clock::Real() < 1)
    DubliChestClose();
  else
    StartTick();
}

void DublonChestSpecial2Exe::DubliChestClose() {
  _timerId = 0;
  _unfoldButton.EnableButton(TypeRewardsButton::Chest, false);
}

void DublonChestSpecial2Exe::OnDubli() {
  if (_isSharkAttacked) return _alertsShow.Fire("SharkFirst");
  if (_windows.OpenWindows() > 1) return;
  _disableFishing.Fire();
  _windows.Window<windows::SuperboxManager, windows::SuperboxWindowValue>().Fire(
      {.Type = windows::TypeSuperbox::Chest, .DublonsCost = GetAbTestCost(), .OnVideoCompleted = [this] {
         DubliChestClose();
       }});
}

/// The price of opening the chest without a film; 0 leaves only the film.
int DublonChestSpecial2Exe::GetAbTestCost() const {
  if (_dataService.GetBool("player.one.buy")) return 6;
  if (!shop::PlayersAsBuyers::IsBuyer) return 0;
  switch (_abTestManager.GetGroupForTest("gacha_chest_coins")) {
    case core::AbTestGroupName::Coins_3:
      return 3;
    case core::AbTestGroupName::Coins_6:
      return 6;
    default:
      return 0;
  }
}

}  // namespace game::player
