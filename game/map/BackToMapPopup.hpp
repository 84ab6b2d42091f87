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

/// Asks whether to leave the island. "Yes" opens the map. The game only opens the derived
/// `BackToMapPopupManager`.
class BackToDovePopupManager : public ui::AbstractWindowManager<BackToMapPopupView>, public ui::IPopUp {
 public:
  void Listen() override;
  /// Hides without an animation, because another window opens.
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }
  /// Takes the player to the home dove without a voyage. Nothing calls it at present.
  void OnReturn();

 protected:
  /// Shows how many of the island's boxes are empty, so that the player forgets none.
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

/// "Yes" runs the action that the window was opened with. Without an action "Yes" opens the map.
class BackToMapPopupManager : public BackToDovePopupManager, public ui::IOpen<ui::Action> {
 public:
  void Open(ui::Action value) override { _onOk = std::move(value); }
  void Listen() override;
  /// Also forgets the action, which holds for one opening only.
  void Hide(ui::Action onComplete) override;

 private:
  void OnOk();
  void OnClose();

  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::Action _onOk;
};

}  // namespace game::map
