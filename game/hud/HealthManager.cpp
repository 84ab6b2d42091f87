#include "game/hud/HealthManager.hpp"

#include "game/core/SaveSwitches.hpp"

namespace game::hud {

HealthManager::HealthManager() {
  engine::Bound<core::ScreenStateChange>().Listen(this, &HealthManager::OnScreenStateChange);
}

void HealthManager::Step() {
  const bool isPlayerScreen =
      _screenState == core::ScreenState::None || _screenState == core::ScreenState::Map;
  _view->Refresh(_playerStatus, isPlayerScreen);
  _view->SetShopMark(core::SaveSwitches::SandboxEnabled ? -1 : _shopMarks.ScoreMarked());
}

void HealthManager::OnRestoringButton(RestoringType kind) {
  if (_observableIsUseActivity->Value()) return _alertsShow.Fire("HookOut");
  _replace.Reset.Fire();
  struct Offer {
    const char *Popup, *Name;
    player::Status& Status;
  };
  const Offer offer = kind == RestoringType::Hunger   ? Offer{"CannedVideo", "Hunger", _playerStatus.Hunger}
                      : kind == RestoringType::Thirst ? Offer{"WaterVideo", "Thirst", _playerStatus.Thirst}
                                                      : Offer{"HealthVideo", "Health", _playerStatus.Health};
  const auto showFilm = [this, offer] {
    _films.ShowVideo(
        "restoring", [this, &status = offer.Status](auto result) { Restore(status, result); }, offer.Name);
  };
  _windows.Window<ui::YesNoPopupManager, ui::YesNoData>().Fire({.Uid = offer.Popup, .OnYes = showFilm});
}

void HealthManager::Restore(player::Status& status, store::AdvertiseShow::Result result) {
  engine::LogInfo("[Restore] Result: " + std::string(engine::NameOf(result)));
  if (result != store::AdvertiseShow::Result::Success) return;
  if (&status != &_playerStatus.Health) status.TimerAdv = 0;
  _characteristics.Change(status.Uid(), {.Type = player::EffectType::increment, .Value = status.Regenerate});
  _analytics.Event("player.status.restore", engine::EventValues{{"restoretype", status.Uid()}});
}

}  // namespace game::hud
