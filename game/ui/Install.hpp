#pragma once

#include "game/ui/BindWindow.hpp"

namespace game::ui {

void InstallUi(engine::Container& run);
/// Binds what every scene with windows needs.
void InstallUiOfScene(engine::Container& scene);
void InstallUiOfPlay(engine::Container& scene);

}  // namespace game::ui
