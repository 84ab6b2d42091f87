#pragma once

#include "game/ui/BindWindow.hpp"

namespace game::ui {

void InstallUi(engine::Container& run);
/// What every scene with windows has.
void InstallUiOfScene(engine::Container& scene);
void InstallUiOfPlay(engine::Container& scene);

}  // namespace game::ui
