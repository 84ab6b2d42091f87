// What sea chests do once they are caught: one is placed on the dove, the coin opens a window for a while.
#pragma once

#include "game/analytics/AbTestManager.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/items/Storage.hpp"
#include "game/player/ArmsSwitcher.hpp"
#include "game/player/SpecialItems.hpp"
#include "game/progression/UnfoldButtonForRewardsManager.hpp"
#include "game/stations/CraftStudiedInfoManager.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::player {

/// The player carries the chest and looks for a place. Whoever finds none lets it float again.
class DublonChestExe : public ISpecialItemExe {
 public:
  DublonChestExe(construction::ReplaceSignals& replaceSignals, core::CraftBuilding& craftBuilding,
                 const items::Items& items, stations::CraftStudiedInfoManager& craft,
                 construction::NewBuildProxyHelper& build, core::AlertsShow& alertsShow,
                 ui::WindowsController& windows, MovementController& movement,
                 ArmsSwitcherSignal& armsSwitcher)
      : _replaceSignals(replaceSignals),
        _craftBuilding(craftBuilding),
        _items(items),
        _craft(craft),
        _build(build),
        _alertsShow(alertsShow),
        _windows(windows),
        _movementController(movement),
        _armsSwitcher(armsSwitcher) {}

  std::string Uid() const override { return "DublonChest"; }
  items::TypeGeneratedItems Type() const override { return items::TypeGeneratedItems::Special; }
  bool IsActive() const override { return !_isBlocked; }
  void Open() override;
  void ListenCancelOpen(std::function<void(const std::string&)> onClose) override {
    _onClose = std::move(onClose);
  }

 private:
  bool IsMaxBuild() const;
  void Build();
  void OnBuildSuccess() { _isLastSuccess = true; }
  /// Comes after a success too.
  void OnBuildCancel();

  construction::ReplaceSignals& _replaceSignals;
  core::CraftBuilding& _craftBuilding;
  const items::Items& _items;
  stations::CraftStudiedInfoManager& _craft;
  construction::NewBuildProxyHelper& _build;
  core::AlertsShow& _alertsShow;
  ui::WindowsController& _windows;
  MovementController& _movementController;
  ArmsSwitcherSignal& _armsSwitcher;

  std::function<void(const std::string&)> _onClose;
  items::Cell _cell;            // what is being placed
  bool _isBlocked = false;      // the player looks for a place
  bool _isLastSuccess = false;  // and found one
};

/// The same with a richer chest, 2 to 5.
template <int Number>
class DublonChestExeOf : public DublonChestExe {
 public:
  using DublonChestExe::DublonChestExe;
  std::string Uid() const override { return DublonChestExe::Uid() + std::to_string(Number); }
};

/// For two minutes a button opens the chest.
class DublonChestSpecial2Exe : public ISpecialItemExe {
 public:
  DublonChestSpecial2Exe(progression::UnfoldButtonForRewardsManager& unfoldButton,
                         core::IDataService& dataService, analytics::AbTestManager& abTests,
                         core::BaseTimeProvider& timeProvider, core::GameTimer& gameTimer,
                         core::EndGameTimer& endGameTimer, core::DisableFishing& disableFishing,
                         core::SharkAttacked& sharkAttacked, ui::WindowsController& windows);

  std::string Uid() const override { return "Dublon"; }
  items::TypeGeneratedItems Type() const override { return items::TypeGeneratedItems::Special2; }
  bool IsActive() const override { return true; }
  void Open() override;
  void ListenCancelOpen(std::function<void(const std::string&)>) override {}

 private:
  void OnSharkAttacked(bool isAttacked) { _isSharkAttacked = isAttacked; }
  void StartTick();
  void Tick(int timerId);
  void DubliChestClose();
  void OnDubli();
  int GetAbTestCost() const;

  progression::UnfoldButtonForRewardsManager& _unfoldButton;
  core::IDataService& _dataService;
  analytics::AbTestManager& _abTestManager;
  core::BaseTimeProvider& _timeProvider;
  core::GameTimer& _gameTimer;
  core::DisableFishing& _disableFishing;
  ui::WindowsController& _windows;
  engine::clock::Ticks _dublonTimeOut = 0;
  int _timerId = 0;  // 0 while nothing is to be opened
  bool _isSharkAttacked = false;
};

}  // namespace game::player
