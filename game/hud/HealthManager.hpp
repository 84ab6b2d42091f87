// Keeps the status bar as the player is.
#pragma once

#include "game/analytics/AnalyticsManager.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Observable.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Steps.hpp"
#include "game/hud/StatusBar.hpp"
#include "game/player/Characteristics.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/windows/AlertPopups.hpp"

namespace game::hud {

enum class RestoringType { Hunger, Thirst, Health };

class HealthManager : public IStatusBar, public core::IStepable {
 public:
  HealthManager(UIHudStatusBar& view, player::PlayerStatus& status,
                core::ScreenStateChange& screenStateChange, core::ObserverManager& observers,
                ui::WindowsController& windows, construction::ReplaceSignals& replace,
                store::AdvertiseShow& films, player::ICharacteristicManager& characteristics,
                analytics::AnalyticsManager& analytics, shop::RedMarkerForModernShopManager& shopMarks);

  std::string Uid() const override { return "Health"; }
  void Attach(engine::Object* parent) override { _view->Attach(parent); }
  void Detach() override { _view->Detach(); }
  void Listen() override { _view->Listen(); }
  void Unlisten() override {
    if (_view) _view->Unlisten();
  }

  bool IsPaused() const override { return false; }
  void Step() override;

  /// Offers a film that restores some of it.
  void OnRestoringButton(RestoringType kind);

 private:
  void OnScreenStateChange(ScreenState state) { _screenState = state; }
  void Restore(player::Status& status, store::AdvertiseShow::Result result);

  engine::Ref<UIHudStatusBar> _view;
  player::PlayerStatus& _playerStatus;
  std::shared_ptr<core::IObserverLite<bool>> _observableIsUseActivity;
  ui::WindowsController& _windows;
  construction::ReplaceSignals& _replace;
  store::AdvertiseShow& _films;
  player::ICharacteristicManager& _characteristics;
  analytics::AnalyticsManager& _analytics;
  shop::RedMarkerForModernShopManager& _shopMarks;
  ScreenState _screenState = ScreenState::None;
};

}  // namespace game::hud
