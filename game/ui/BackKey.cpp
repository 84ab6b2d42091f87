#include "game/ui/BackKey.hpp"

#include "engine/input/Input.hpp"
#include "engine/scene/World.hpp"
#include "game/ui/Buttons.hpp"

namespace game::ui {

void BackKey::Tick() {
  if (!engine::Input::WentDown("Escape")) return;
  if (_windows.OpenWindows() <= 1) return Do(_onBare);
  const std::vector<AbstractWindowPrefab*> open = engine::World::FindAll<AbstractWindowPrefab>();
  if (open.empty()) return;
  AbstractWindowPrefab& top = *open.back();
  for (UISimpleButton* button : top.Owner().FindAllBelow<UISimpleButton>())
    if (button->Owner().Name() == "Close") return button->Click();
  top.OnClickBack();
}

}  // namespace game::ui
