// The question before the player leaves an island or the dove of strangers.
#pragma once

#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/world/SpawningDropManagerForIsland.hpp"

namespace game::analytics {
class AnalyticsManager;
class AnalyticsPoldra;
}  // namespace game::analytics

namespace game::hud {
class HudControlsManager;
}

namespace game::map {

struct StartPlace;

class BackToMapPopupView : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onClose, const ui::Action& onOk);
  void SetLoot(const std::string& text);

 private:
  engine::Ref<ui::UISimpleButton> _ok;
  engine::Ref<engine::Label> _loot;
  FIELDS(BackToMapPopupView, _ok, _loot)
};

/// Asks whether to leave the island. Yes leads to the map.
class BackToDovePopupManager : public ui::AbstractWindowManager<BackToMapPopupView>, public ui::IPopUp {
 public:
  void Listen() override;
  /// Gone at once, because another window opens.
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }
  /// To the home dove without a voyage.
  void OnReturn();

 protected:
  /// How much the island still holds, for whoever was about to forget a box.
  void ShowLoot();
  void OpenMap();

  PlayerPositionManager& _position = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();

 private:
  ui::WindowsController& _windows = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  const world::SpawningDropManagerForIsland& _boxes = engine::Bound();
  analytics::AnalyticsManager& _events = engine::Bound();
  StartPlace& _startPlace = engine::Bound();
  core::PlayerOnIsland& _playerOnIsland = engine::Bound();
  hud::HudControlsManager& _controls = engine::Bound();
};

/// Yes does what it was opened with, or leads to the map as well.
class BackToMapPopupManager : public BackToDovePopupManager, public ui::IOpen<ui::Action> {
 public:
  void Open(ui::Action value) override { _onOk = std::move(value); }
  void Listen() override;
  /// What it was opened with holds for one opening.
  void Hide(ui::Action onComplete) override;

 private:
  void OnOk();
  void OnClose();

  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::Action _onOk;
};

}  // namespace game::map
