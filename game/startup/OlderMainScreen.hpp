// A main menu that offers the sandbox beside the ordinary game. A scene that binds it opens it in place of
// the present one.
#pragma once

#include "game/startup/Loading.hpp"
#include "game/startup/MyVideoPlayer.hpp"
#include "game/startup/SidePanel.hpp"

namespace game::startup {

class MainScreenWindow : public ui::AbstractWindowPrefab {
 public:
  void Listen(ui::Action onPlay, ui::Action onSandbox);
  void Unlisten() override;
  void ShowSandbox() { _startSandboxButton->Owner().SetActive(true); }

 private:
  engine::Ref<ui::UISimpleButton> _playButton, _startSandboxButton;
  FIELDS(MainScreenWindow, _playButton, _startSandboxButton)
};

class MainScreenWindowManager : public ui::AbstractWindowManager {
 public:
  MainScreenWindowManager(MainScreenWindow& view, SidePanelManager& sidePanel, MyVideoPlayer& videoPlayer,
                          Loading& loading)
      : AbstractWindowManager(view),
        _view(view),
        _sidePanel(sidePanel),
        _videoPlayer(videoPlayer),
        _loading(loading) {}

  void Show() override;
  void Listen() override;
  void Unlisten() override;

 private:
  void OnPlay();
  void OnSandbox();
  void LoadGameLevel() { _loading.LoadScene("Game"); }

  MainScreenWindow& _view;
  SidePanelManager& _sidePanel;
  MyVideoPlayer& _videoPlayer;
  Loading& _loading;
};

}  // namespace game::startup
