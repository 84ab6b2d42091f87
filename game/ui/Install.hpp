#pragma once

#include "engine/container/Container.hpp"

namespace game::ui {

void InstallUi(engine::Container& run);
/// What every scene with windows has.
void InstallUiOfScene(engine::Container& scene);

}  // namespace game::ui
