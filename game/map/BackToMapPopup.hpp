#pragma once

#include "game/core/Statistics.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/world/SpawningDropManagerForIsland.hpp"

namespace game::analytics {
class AnalyticsPoldra;
}

namespace game::map {

class BackToMapPopupView : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onClose, const ui::Action& onOk);
  void SetLoot(const std::string& text);

 private:
  engine::Ref<ui::UISimpleButton> _ok;
  engine::Ref<engine::Label> _loot;
  FIELDS(BackToMapPopupView, _ok, _loot)
};

/// Asks whether to leave. Yes does what it was opened with, or leads to the map.
class BackToMapPopupManager : public ui::AbstractWindowManager<BackToMapPopupView>,
                              public ui::IPopUp,
                              public ui::IOpen<ui::Action> {
 public:
  void Open(ui::Action value) override { _onOk = std::move(value); }
  void Listen() override;
  /// What it was opened with holds for one opening.
  void Hide(ui::Action onComplete) override;
  /// Gone at once, because another window opens.
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 private:
  std::string Loot();
  void OnOk();
  void OnClose();

  PlayerPositionManager& _position = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  const world::SpawningDropManagerForIsland& _boxes = engine::Bound();
  ui::Action _onOk;
};

}  // namespace game::map
