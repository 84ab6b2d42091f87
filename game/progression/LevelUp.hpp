#pragma once

#include "engine/interface/Controls.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Object.hpp"
#include "game/hud/SplashView.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::progression {

/// The banner that announces a new level. It waits while something else is announced or a window is open.
class LevelUp : public engine::Component {
 public:
  void Inject(ui::WindowsController& windows) { _windows = &windows; }
  void Show(int level);
  bool IsAnimate() const { return _animator && _animator->ClipName() == "LevelUpShow"; }

 private:
  void OnCreated() override { _animator = Owner().Find<engine::Animator>(); }
  void OnFrame() override;
  void ShowAnimation();
  bool IsWindowOpen() const { return _windows->OpenWindows() > 1; }
  bool HasToWait();

  engine::Ref<engine::Label> _levelText;
  engine::Ref<engine::Animator> _animator;
  engine::Ref<hud::SplashView> _splashView;
  ui::WindowsController* _windows = nullptr;
  int _level = 0;
  bool _pauseShow = false, _isWaiting = false;
  FIELDS(LevelUp, _levelText)
};

}  // namespace game::progression
