// Keeps the status bar up to date with the player's health, thirst and hunger.
#pragma once

#include "game/analytics/AnalyticsManager.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/Stepable.hpp"
#include "game/hud/StatusBar.hpp"
#include "game/player/Characteristics.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/AlertPopups.hpp"

namespace game::hud {

enum class RestoringType { Hunger, Thirst, Health };

class HealthManager : public ui::AbstractPanelManager<UIHudStatusBar, IStatusBar>, public core::IStepable {
 public:
  HealthManager();

  std::string Uid() const override { return "Health"; }
  void Listen() override { _view->Listen(); }

  bool IsPaused() const override { return false; }
  void Step() override;

  /// Offers a film that restores some of what `kind` names. Nothing calls this at present.
  void OnRestoringButton(RestoringType kind);

 private:
  void OnScreenStateChange(core::ScreenState state) { _screenState = state; }
  void Restore(player::Status& status, store::AdvertiseShow::Result result);

  player::PlayerStatus& _playerStatus = engine::Bound();
  std::shared_ptr<core::IObserverLite<bool>> _observableIsUseActivity = core::kUseActivity.Read();
  ui::WindowsController& _windows = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  construction::ReplaceSignals& _replace = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  player::ICharacteristicManager& _characteristics = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  shop::RedMarkerForModernShopManager& _shopMarks = engine::Bound();
  core::ScreenState _screenState = core::ScreenState::None;
};

}  // namespace game::hud
