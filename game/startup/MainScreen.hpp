// The main menu.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Statistics.hpp"
#include "game/startup/Geo.hpp"
#include "game/startup/Loading.hpp"
#include "game/startup/MyVideoPlayer.hpp"
#include "game/startup/SidePanel.hpp"
#include "game/ui/BackKey.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class MainScreenWindow2 : public ui::AbstractWindowPrefab {
 public:
  void Listen(ui::Action onPlay, ui::Action onSandbox);
  void Unlisten() override;
  void SetIcons(engine::SpriteRef play, engine::SpriteRef sandbox);
  void SetPlayButtonName(const std::string& text);

 private:
  engine::Ref<ui::UISimpleButton> _playButton, _sandboxButton;
  engine::Ref<engine::Label> _playButtonName;
  engine::Ref<engine::Image> _playPanelIcon, _sandboxPanelIcon;
  FIELDS(MainScreenWindow2, _playButton, _sandboxButton, _playButtonName, _playPanelIcon, _sandboxPanelIcon)
};

class MainScreenWindowManager2 : public ui::AbstractWindowManager, public engine::Alive {
 public:
  static constexpr const char* DISCORD_SWOWN_KEY = "discord.shown";

  MainScreenWindowManager2(MainScreenWindow2& view, SidePanelManager& sidePanel, MyVideoPlayer& videoPlayer,
                           Loading& loading, save::IDataService& dataService,
                           ui::LocalizationManager& localization, analytics::AnalyticsPoldra& analytics,
                           core::StatisticsManager& statisticsManager, ui::WindowsController& windows,
                           save::IInternetReachability& internetReachability, Geo& geo, ui::BackKey& backKey);

  void Show() override;
  void Listen() override;
  void Unlisten() override;

 private:
  void ShowWindows();
  void ShowDiscord();
  void ShowPrivacy();

  void OnPlay();
  void OnSandbox();
  void LoadGameLevel() { _loading.LoadScene("Game"); }

  engine::Ref<MainScreenWindow2> _menu;
  SidePanelManager& _sidePanel;
  MyVideoPlayer& _videoPlayer;
  Loading& _loading;
  save::IDataService& _dataService;
  ui::LocalizationManager& _localization;
  analytics::AnalyticsPoldra& _analytics;
  core::StatisticsManager& _statisticsManager;
  ui::WindowsController& _windows;
  save::IInternetReachability& _internetReachability;
  Geo& _geo;
  bool _isWindowsShowed = false;
};

}  // namespace game::startup
