// The title screen. Counts the starts of the game, and begins what `SplashScreenDownloader` does.
#pragma once

#include "game/analytics/Analytics.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/startup/SplashScreenDownloader.hpp"

namespace game::startup {

class SplashScreenView : public engine::Component {
 public:
  static constexpr const char *SAVE_COUNT_GAME = "game.started.count", *SAVE_VERSION = "save.version.game";

  void Inject(analytics::AnalyticsManager& analytics, analytics::AnalyticsPoldra& analyticsPoldra,
              player::PlayerManager& players, ui::LocalizationManager& localization,
              core::IDataService& dataService, core::StatisticsAdd& statisticsAdd);

 private:
  void OnStarted() override;
  void CountStart();
  void CheckUpdateGame();

  engine::Ref<engine::Label> _labelVersion;
  engine::Ref<SplashScreenDownloader> _downloader;

  analytics::AnalyticsManager* _analytics = nullptr;
  analytics::AnalyticsPoldra* _analyticsPoldra = nullptr;
  player::PlayerManager* _players = nullptr;
  ui::LocalizationManager* _localization = nullptr;
  core::IDataService* _dataService = nullptr;
  core::StatisticsAdd* _statisticsAdd = nullptr;

  FIELDS(SplashScreenView, _labelVersion, _downloader)
};

}  // namespace game::startup
