// Places what the player has chosen to build. A see-through copy shows where it would stand, and the first
// button builds it there.
#pragma once

#include "game/analytics/Analytics.hpp"
#include "game/construction/NewBuildFindConstructionPlace.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/construction/Renewal.hpp"
#include "game/construction/WoodChop.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/player/Activity.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/AudioActivity.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/player/Salvage.hpp"
#include "game/stations/RecipeRules.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::player {

class AbstractBuild : public AudioActivity, public IActivityNonThing {
 public:
  std::string Icon() const override { return "build"; }
  int Priority() const override { return 350; }
  bool Check() override { return _isUse; }
  bool IsUse() override { return _isUse; }
  bool IsWork() const override { return true; }
  void Disable() override {}  // `OnReset` ends building

 protected:
  using Action = std::function<void()>;

  AbstractBuild();

  virtual void OnCraftBuilding(items::Cell* cell, Action onBuild, Action onCancel, bool isStandardBuild) = 0;
  virtual void OnReset() = 0;
  virtual void Release() = 0;
  virtual void ReleaseEnd() = 0;

  /// Builds what the preview shows. False where the building doesn't fit, which the player is told.
  bool BuildFromPreview();
  void TellBuilt();

  ArmsDrawer& _arms = engine::Bound();
  construction::NewBuildProxyBuilder& _newBuild = engine::Bound();
  construction::ReplaceSignals& _replaceSignals = engine::Bound();
  construction::FindConstructionPlace& _findConstructionPlace = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();

  Action _onBuild, _onCancel;
  const items::Item* _selected = nullptr;
  bool _isUse = false;

 private:
  PlayerManager& _playerManager = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
};

/// Builds ordinary things one after the other, as many as the cell holds.
class Build : public AbstractBuild {
 public:
  Build();

  void Act(const items::Item*) override;
  void Step() override;

 private:
  void OnCraftBuilding(items::Cell* cell, Action onBuild, Action onCancel, bool isStandardBuild) override;
  void OnReset() override { _isUse = false; }
  void Release() override;
  void ReleaseEnd() override;
  void NotResources();
  void TellWhyNot();
  bool IsAnotherPossible() const;
  bool CountOff();  // counts the built piece, and ends building after the last
  void Renew();
  void Strike(Action end);
  void LookAt(const engine::Object& station);
  void ShowHummer();
  void HitHummer();

  core::PlayerLookAt& _lookAt = engine::Bound();
  core::LockInput& _lockInput = engine::Bound();
  core::NoticeShow& _noticeShow = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const items::Items& _items = engine::Bound();
  stations::RecipeRules& _rules = engine::Bound();
  engine::Ref<construction::NewBuildView> _newBuildView = engine::Bound();
  construction::Renewal& _renewal = engine::Bound();
  engine::Ref<construction::WoodChop> _woodChop = engine::Bound();
  Salvage _salvage;
  int _buildCount = 0, _lastOpenedWindows = 0;
};

/// Places a single thing, such as a caught sea chest.
class BuildSpecial : public AbstractBuild {
 public:
  void Act(const items::Item*) override { Release(); }

 private:
  void OnCraftBuilding(items::Cell* cell, Action onBuild, Action onCancel, bool isStandardBuild) override;
  void OnReset() override;
  void Release() override;
  void ReleaseEnd() override;
};

}  // namespace game::player
