// The main menu.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/core/Statistics.hpp"
#include "game/save/SaveDataManager.hpp"
#include "game/startup/GameLauncher.hpp"
#include "game/startup/Geo.hpp"
#include "game/startup/SidePanel.hpp"
#include "game/ui/Translation.hpp"
#include "game/ui/WindowKeys.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class MainScreenWindow2 : public WindowWithSidePanel {
 public:
  void Listen(const ui::Action& onPlay, const ui::Action& onSandbox);
  void SetIcons(engine::SpriteRef play, engine::SpriteRef sandbox);
  void SetPlayButtonName(const std::string& key);
  /// False blocks the card of free building and makes it grey. Nothing in the game does so at present.
  void EnableSandboxButton(bool isEnabled);

 private:
  engine::Ref<ui::UISimpleButton> _playButton, _sandboxButton;
  engine::Ref<ui::Translation> _playButtonName;
  engine::Ref<engine::Image> _playPanelIcon, _sandboxPanelIcon;
  engine::Ref<engine::Object> _grayButton;
  FIELDS(MainScreenWindow2, _playButton, _sandboxButton, _playButtonName, _playPanelIcon, _sandboxPanelIcon,
         _grayButton)
};

/// Leads into the player's game or into the sandbox, and shows what the player should know once.
class MainScreenWindowManager2 : public ui::AbstractWindowManager<MainScreenWindow2>, public engine::Alive {
 public:
  static constexpr const char* DISCORD_SWOWN_KEY = "discord.shown";

  MainScreenWindowManager2();

  void Show() override;
  void Listen() override;
  void Unlisten() override;

 private:
  /// Whether there is a game to go on with: the intro was seen, or a game was saved.
  bool HasGame() const {
    return _dataService.Has(MyVideoPlayer::SAVE_KEY) || _dataService.Has(save::SaveDataManager::VERSION_KEY);
  }
  void ShowWindows();
  /// Tells what went wrong, and returns whether anything did.
  bool TellTrouble();
  void Tell(const std::string& uid, const std::string& text, ui::Action onRead);
  void ShowDiscord();
  void ShowPrivacy();

  void OnPlay();
  void OnSandbox();
  void BuildFreely();

  SidePanelManager& _sidePanel = engine::Bound();
  SocialManager& _social = engine::Bound();
  GameLauncher& _launcher = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  core::StatisticsManager& _statisticsManager = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  core::OnBack& _onBack = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  save::SaveDataManager& _saves = engine::Bound();
  save::IInternetReachability& _internetReachability = engine::Bound();
  Geo& _geo = engine::Bound();
  bool _isWindowsShowed = false;
};

}  // namespace game::startup
