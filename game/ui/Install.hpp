#pragma once

#include "game/ui/BindWindow.hpp"

namespace game::ui {

void InstallUi(engine::Container& run);
/// What every scene with windows has.
void InstallUiOfScene(engine::Container& scene);
/// Bubbles that explain things.
void InstallHints(engine::Container& scene, WindowType type);
/// Dragged items and rolling numbers.
void InstallItemWidgets(engine::Container& scene);

}  // namespace game::ui
