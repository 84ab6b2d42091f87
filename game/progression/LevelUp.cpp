#include "game/progression/LevelUp.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace game::progression {

bool LevelUp::HasToWait() {
  if (!_splashView) _splashView = engine::World::Find<hud::SplashView>();
  return IsWindowOpen() || (_splashView && _splashView->IsAnimate());
}

void LevelUp::Show(int level) {
  _level = level;
  _pauseShow = _isWaiting = HasToWait();
  if (_isWaiting)
    Owner().SetActive(true);
  else
    ShowAnimation();
}

void LevelUp::ShowAnimation() {
  _levelText->SetText(std::to_string(_level));
  Owner().MoveToLast();
  Owner().SetActive(true);
  _animator->SetTrigger("Show");
}

void LevelUp::OnFrame() {
  if (IsAnimate() && IsWindowOpen()) Owner().MoveToFirst();
  if (_pauseShow)
    _pauseShow = HasToWait();
  else if (std::exchange(_isWaiting, false))
    ShowAnimation();
}

COMPONENT(LevelUp)

}  // namespace game::progression
