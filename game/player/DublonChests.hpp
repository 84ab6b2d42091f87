// What caught sea chests do: most are placed on the dove, the chest "Dublon" is opened with a button.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/AbTestManager.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/items/Storage.hpp"
#include "game/player/ArmsSwitcher.hpp"
#include "game/player/SpecialItems.hpp"
#include "game/progression/UnfoldButtonForRewardsManager.hpp"
#include "game/stations/CraftStudiedInfoManager.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::player {

/// The player carries the chest and looks for a place. A chest that isn't placed floats again.
class DublonChestExe : public ISpecialItemExe {
 public:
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
  /// Called after the chest was placed, too.
  void OnBuildCancel();

  construction::ReplaceSignals& _replaceSignals = engine::Bound();
  core::CraftBuilding& _craftBuilding = engine::Bound();
  const items::Items& _items = engine::Bound();
  stations::CraftStudiedInfoManager& _craft = engine::Bound();
  construction::NewBuildProxyHelper& _build = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  MovementController& _movementController = engine::Bound();
  ArmsSwitcherSignal& _armsSwitcher = engine::Bound();

  std::function<void(const std::string&)> _onClose;
  items::Cell _cell;            // what is being placed
  bool _isBlocked = false;      // the player looks for a place
  bool _isLastSuccess = false;  // the chest has been placed
};

/// A richer chest, number 2 to 5, which is placed in the same way.
template <int Number>
class DublonChestExeOf : public DublonChestExe {
 public:
  using DublonChestExe::DublonChestExe;
  std::string Uid() const override { return DublonChestExe::Uid() + std::to_string(Number); }
};

/// The chest "Dublon", which a button opens for two minutes.
class DublonChestSpecial2Exe : public ISpecialItemExe {
 public:
  DublonChestSpecial2Exe();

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

  progression::UnfoldButtonForRewardsManager& _unfoldButton = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  analytics::AbTestManager& _abTestManager = engine::Bound();
  core::GameTimer& _gameTimer = engine::Bound();
  core::DisableFishing& _disableFishing = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  double _dublonTimeOut = 0;  // in real seconds
  int _timerId = 0;           // 0 while there is no chest to open
  bool _isSharkAttacked = false;
};

}  // namespace game::player
