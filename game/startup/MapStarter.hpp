// Opens the main menu, behind an advertisement for players who have played before. Nothing in the game uses
// this class at present.
#pragma once

#include "game/core/Statistics.hpp"
#include "game/startup/MainScreen.hpp"
#include "game/store/AdvertiseShow.hpp"

namespace game::startup {

class MapStarter {
 public:
  void ShowInterstitial() {
    if (_films && _statistics.Get("player.gameLaunch") > 0 && _films->IsInterstitialReady())
      _films->ShowInterstitial("map", nullptr);
    _windows.Window<MainScreenWindowManager2>().Fire();
  }

 private:
  store::AdvertiseShow* _films = engine::Bound();
  core::StatisticsManager& _statistics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::startup
