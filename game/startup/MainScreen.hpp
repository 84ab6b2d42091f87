// The main menu.
#pragma once

#include "game/startup/Loading.hpp"
#include "game/ui/Window.hpp"

namespace game::startup {

class MainScreenWindow2 : public ui::AbstractWindowPrefab {
 public:
  void Listen(ui::Action onPlay);
  void Unlisten() override;

 private:
  engine::Ref<engine::Button> _playButton;
  FIELDS(MainScreenWindow2, _playButton)
};

class MainScreenWindowManager2 : public ui::AbstractWindowManager {
 public:
  MainScreenWindowManager2(MainScreenWindow2& view, Loading& loading)
      : AbstractWindowManager(view), _view(view), _loading(loading) {}

  void Listen() override;

 private:
  void OnPlay();
  void LoadGameLevel() { _loading.LoadScene("Game"); }

  MainScreenWindow2& _view;
  Loading& _loading;
};

}  // namespace game::startup
