// A button with the nearest enemy's face. A press turns the player towards that enemy. No scene shows this
// button at present.
#pragma once

#include "game/analytics/AnalyticsManager.hpp"
#include "game/core/EnemySignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Stepable.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/player/MovementController.hpp"
#include "game/ui/Buttons.hpp"

namespace game::hud {

class UIStaticENSPanel : public ui::AbstractPanel {
 public:
  void Listen(const ui::Action& onLookAt) { ListenTo(_button, onLookAt); }
  void SetIcon(const std::string& icon);
  void Show(bool cond);
  bool IsActive() const { return Owner().IsActiveItself(); }

 private:
  engine::Ref<engine::Image> _icon;
  engine::Ref<ui::UISimpleButton> _button;
  FIELDS(UIStaticENSPanel, _icon, _button)
};

class StaticENSManager : public ui::AbstractPanelManager<UIStaticENSPanel, IHud>, public core::ILateStepable {
 public:
  std::string Uid() const override { return "StaticENSManager"; }
  void Listen() override;
  void Unlisten() override;

  bool IsPaused() const override { return false; }
  void LateStep() override;

 private:
  void OnCreate(enemies::IEnemyManager& enemy) { _enemyList.push_back(&enemy); }
  void OnDestroy(enemies::IEnemyManager& enemy, bool isDespawned);
  void OnLookAt();
  enemies::IEnemyManager* FindNearest() const;

  core::PlayerLookAt& _lookAt = engine::Bound();
  core::LockInput& _lockInput = engine::Bound();
  const enemies::EnemyFabric& _enemies = engine::Bound();
  core::EnemyCreate& _create = engine::Bound();
  core::EnemyDestroy& _destroy = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  const player::MovementController& _player = engine::Bound();
  std::vector<enemies::IEnemyManager*> _enemyList;
  enemies::IEnemyManager* _nearest = nullptr;
  bool _isListen = false;
};

}  // namespace game::hud
