// Binds what windows need to open and to close, without a scene.
#pragma once

#include "game/ui/WindowsController.hpp"

inline void BindWindows(engine::Container& container) {
  container.Bind<game::core::UnloadLevel>();
  container.Bind<game::core::OnBack>();
  container.Bind<game::core::OnBackFull>();
  container.Bind<game::core::OnBackWindow>();
  container.Bind<game::core::Pause>();
  container.Bind<game::core::PauseSettings>();
  container.Bind<game::ui::NavigationStack>();
  container.Bind<game::ui::WindowsController>();
}
