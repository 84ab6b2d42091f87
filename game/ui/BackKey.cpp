#include "game/ui/BackKey.hpp"

#include "engine/input/Input.hpp"
#include "engine/scene/World.hpp"
#include "game/ui/Buttons.hpp"

namespace game::ui {

void BackKey::Tick() {
  if (!engine::Input::WentDown("Escape") || (_loading && _loading->IsShown())) return;
  if (_windows.OpenWindows() <= 1) return Do(_onBare);
  const std::vector<AbstractWindowPrefab*> open = engine::World::FindAll<AbstractWindowPrefab>();
  // From the front; views that can't be closed, such as the flash of a hit, may lie over the top window.
  for (auto view = open.rbegin(); view != open.rend(); ++view) {
    const engine::Object& window = (*view)->Owner();
    for (UISimpleButton* button : window.FindAllBelow<UISimpleButton>())
      if (button->Owner().Name() == "Close") return button->Click();
    if (const auto* back = window.FindBelow<BackForClose>()) return back->Press();
  }
}

}  // namespace game::ui
