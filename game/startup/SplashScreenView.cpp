#include "game/startup/SplashScreenView.hpp"

#include "engine/app/Device.hpp"
#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/shop/StartOffersManager.hpp"

namespace game::startup {

COMPONENT(SplashScreenView)

void SplashScreenView::Inject(analytics::AnalyticsManager& analytics,
                              analytics::AnalyticsPoldra& analyticsPoldra, player::PlayerManager& players,
                              ui::LocalizationManager& localization, core::IDataService& dataService,
                              core::StatisticsAdd& statisticsAdd) {
  _analytics = &analytics;
  _analyticsPoldra = &analyticsPoldra;
  _players = &players;
  _localization = &localization;
  _dataService = &dataService;
  _statisticsAdd = &statisticsAdd;
}

void SplashScreenView::OnStarted() {
  if (_players->IsNewPlayer()) _analytics->Event("game.session.start");
  _analytics->Event("game.session.continue");
  _analyticsPoldra->StartFakeQuest("menu", "splashscreen");
  shop::StartOffersManager::FirstStart = true;
  _analyticsPoldra->PlayerInGameRetention();
  _labelVersion->SetText(_localization->GetText("GameOver.Version", engine::device::Version()));
  CountStart();
  CheckUpdateGame();
  _downloader->StartDownload();
}

/// Stores how many earlier starts of the game fall into this life.
void SplashScreenView::CountStart() {
  const bool isFirst = !_dataService->Has(SAVE_COUNT_GAME);
  _dataService->SetInt(SAVE_COUNT_GAME, isFirst ? 0 : _dataService->GetInt(SAVE_COUNT_GAME) + 1);
  _statisticsAdd->Fire("player.gameStart", 1);
}

void SplashScreenView::CheckUpdateGame() {
  const std::string& version = engine::device::Version();
  const std::string old = _dataService->GetString(SAVE_VERSION, version);
  player::PlayerManager::IsGameUpdate = old == version ? "No" : version;
  if (old == version) return;
  player::PlayerManager::OldVersion = old;
  _dataService->SetString(SAVE_VERSION, version);
}

}  // namespace game::startup
