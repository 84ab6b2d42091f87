// The main menu.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/core/Loading.hpp"
#include "game/core/Statistics.hpp"
#include "game/startup/Geo.hpp"
#include "game/startup/MyVideoPlayer.hpp"
#include "game/startup/SidePanel.hpp"
#include "game/ui/BackKey.hpp"
#include "game/ui/Translation.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class MainScreenWindow : public ui::AbstractWindowPrefab {
 public:
  void Listen(const ui::Action& onPlay, const ui::Action& onSandbox);

 private:
  engine::Ref<ui::UISimpleButton> _playButton, _sandboxButton;
  FIELDS(MainScreenWindow, _playButton, _sandboxButton)
};

/// Leads into the player's game or into the sandbox.
class MainScreenWindowManager : public ui::AbstractWindowManager<MainScreenWindow> {
 public:
  void Show() override;
  void Listen() override;
  void Unlisten() override;

 protected:
  virtual void OnPlay();
  virtual void OnSandbox();

 private:
  void LoadGameLevel() { _loading.LoadScene("Game"); }

  SidePanelManager& _sidePanel = engine::Bound();
  MyVideoPlayer& _videoPlayer = engine::Bound();
  core::Loading& _loading = engine::Bound();
};

class MainScreenWindow2 : public MainScreenWindow {
 public:
  void SetIcons(engine::SpriteRef play, engine::SpriteRef sandbox);
  void SetPlayButtonName(const std::string& key);

 private:
  engine::Ref<ui::Translation> _playButtonName;
  engine::Ref<engine::Image> _playPanelIcon, _sandboxPanelIcon;
  FIELDS_AFTER(MainScreenWindow, MainScreenWindow2, _playButtonName, _playPanelIcon, _sandboxPanelIcon)
};

/// Tells whose game it is, and what the player should know once.
class MainScreenWindowManager2 : public MainScreenWindowManager, public engine::Alive {
 public:
  static constexpr const char* DISCORD_SWOWN_KEY = "discord.shown";

  MainScreenWindowManager2();

  void Show() override;
  void Listen() override;

 private:
  void ShowWindows();
  void ShowDiscord();
  void ShowPrivacy();

  void OnPlay() override;
  void OnSandbox() override;

  engine::Ref<MainScreenWindow2> _menu = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  core::StatisticsManager& _statisticsManager = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  save::IInternetReachability& _internetReachability = engine::Bound();
  Geo& _geo = engine::Bound();
  bool _isWindowsShowed = false;
};

}  // namespace game::startup
