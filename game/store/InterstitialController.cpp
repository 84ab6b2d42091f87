#include "game/store/InterstitialController.hpp"

#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::store {

void InterstitialController::Load() {
  const core::Ticks now = _timeProvider.GetTicks();
  _time = _dataService.GetLong(NEXT_ADV_TIME_KEY, now);
  // A clock that was set back makes nobody wait longer.
  if (!_dataService.Has(NEXT_ADV_TIME_KEY) || _time > now + TIME_TO_NEXT_ADV) {
    _time = now;
    Save();
  }
}

bool InterstitialController::IsConditionForBackpack() const {
  return (core::Lessons::TutorialDone || core::SaveSwitches::SandboxEnabled) &&
         _statistics.GetLocalEntry("player.gameLaunch").Count >= 2 && _timeProvider.GetTicks() >= _time;
}

void InterstitialController::PreloadInBackpack() {
  if (IsConditionForBackpack() && !_advertise.IsInterstitialReady())
    _advertise.Preload(AdvertiseType::Interstitital);
}

void InterstitialController::ShowInBackpack() {
  if (!IsConditionForBackpack() || !_advertise.IsInterstitialReady()) return;
  _advertise.ShowInterstitial("backpack", nullptr);
  _time = _timeProvider.GetTicks() + TIME_TO_NEXT_ADV;
  Save();
}

}  // namespace game::store
