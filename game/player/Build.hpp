// Places what the player has chosen to build. A see-through copy shows where it would stand, and the first
// button builds it there.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/construction/NewBuildFindConstructionPlace.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/hud/AlertSignals.hpp"
#include "game/player/Activity.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/AudioActivity.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::player {

class AbstractBuild : public AudioActivity, public IActivityNonThing {
 public:
  std::string Icon() const override { return "build"; }
  int Priority() const override { return 350; }
  bool Check() override { return _isUse; }
  bool IsUse() override { return _isUse; }
  void Disable() override { Release(); }

 protected:
  using Action = std::function<void()>;

  AbstractBuild(const items::ArmsData& armsData, startup::AudioPlayer& audioPlayer, ArmsDrawer& arms,
                construction::NewBuildProxyBuilder& newBuild, construction::ReplaceSignals& replaceSignals,
                construction::FindConstructionPlace& findConstructionPlace,
                core::CraftBuilding& craftBuilding, hud::AlertsShow& alertsShow,
                core::StatisticsAdd& statisticsAdd, PlayerManager& playerManager,
                analytics::AnalyticsPoldra& analytics);

  virtual void OnCraftBuilding(items::Cell* cell, Action onBuild, Action onCancel, bool isStandardBuild) = 0;
  virtual void OnReset() = 0;
  virtual void Release() = 0;
  virtual void ReleaseEnd() = 0;

  /// False, and the player is told, where it doesn't fit.
  bool BuildFromPreview();
  void TellBuilt();

  ArmsDrawer& _arms;
  construction::NewBuildProxyBuilder& _newBuild;
  construction::ReplaceSignals& _replaceSignals;
  construction::FindConstructionPlace& _findConstructionPlace;
  hud::AlertsShow& _alertsShow;
  core::StatisticsAdd& _statisticsAdd;

  Action _onBuild, _onCancel;
  const items::Item* _selected = nullptr;
  bool _isUse = false;

 private:
  PlayerManager& _playerManager;
  analytics::AnalyticsPoldra& _analytics;
};

/// As many as there are, one after the other.
class Build : public AbstractBuild {
 public:
  Build(const items::ArmsData& armsData, startup::AudioPlayer& audioPlayer, ArmsDrawer& arms,
        construction::NewBuildProxyBuilder& newBuild, construction::ReplaceSignals& replaceSignals,
        construction::FindConstructionPlace& findConstructionPlace, core::CraftBuilding& craftBuilding,
        hud::AlertsShow& alertsShow, core::StatisticsAdd& statisticsAdd, PlayerManager& playerManager,
        analytics::AnalyticsPoldra& analytics, core::PlayerLookAt& lookAt, core::LockInput& lockInput,
        ui::WindowsController& windows, construction::NewBuildView& newBuildView);

  void Act(const items::Item*) override;
  void Step() override;

 private:
  void OnCraftBuilding(items::Cell* cell, Action onBuild, Action onCancel, bool isStandardBuild) override;
  void OnReset() override { _isUse = false; }
  void Release() override;
  void ReleaseEnd() override;
  void NotResources();
  void LookAt(const engine::Object& station);
  void ShowHummer();
  void HitHummer();

  core::PlayerLookAt& _lookAt;
  core::LockInput& _lockInput;
  ui::WindowsController& _windows;
  engine::Ref<construction::NewBuildView> _newBuildView;
  int _buildCount = 0, _lastOpenedWindows = 0;
};

/// A single one, that was found or given.
class BuildSpecial : public AbstractBuild {
 public:
  BuildSpecial(const items::ArmsData& armsData, startup::AudioPlayer& audioPlayer, ArmsDrawer& arms,
               construction::NewBuildProxyBuilder& newBuild, construction::ReplaceSignals& replaceSignals,
               construction::FindConstructionPlace& findConstructionPlace, core::CraftBuilding& craftBuilding,
               hud::AlertsShow& alertsShow, core::StatisticsAdd& statisticsAdd, PlayerManager& playerManager,
               analytics::AnalyticsPoldra& analytics)
      : AbstractBuild(armsData, audioPlayer, arms, newBuild, replaceSignals, findConstructionPlace,
                      craftBuilding, alertsShow, statisticsAdd, playerManager, analytics) {}

  void Act(const items::Item*) override { Release(); }

 private:
  void OnCraftBuilding(items::Cell* cell, Action onBuild, Action onCancel, bool isStandardBuild) override;
  void OnReset() override;
  void Release() override;
  void ReleaseEnd() override;
};

}  // namespace game::player
