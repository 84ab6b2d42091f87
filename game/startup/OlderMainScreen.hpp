// A plainer main menu, which tells nothing and asks nothing. A scene that binds it can begin with it.
#pragma once

#include "game/core/Loading.hpp"
#include "game/startup/MyVideoPlayer.hpp"
#include "game/startup/SidePanel.hpp"

namespace game::startup {

class MainScreenWindow : public ui::AbstractWindowPrefab {
 public:
  void Listen(const ui::Action& onPlay, const ui::Action& onSandbox);

 private:
  engine::Ref<ui::UISimpleButton> _playButton, _startSandboxButton;
  FIELDS(MainScreenWindow, _playButton, _startSandboxButton)
};

class MainScreenWindowManager : public ui::AbstractWindowManager<MainScreenWindow> {
 public:
  void Show() override;
  void Listen() override;
  void Unlisten() override;

 private:
  void OnPlay();
  void OnSandbox();
  void LoadGameLevel() { _loading.LoadScene("Game"); }

  SidePanelManager& _sidePanel = engine::Bound();
  MyVideoPlayer& _videoPlayer = engine::Bound();
  core::Loading& _loading = engine::Bound();
};

}  // namespace game::startup
