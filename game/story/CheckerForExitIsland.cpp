#include "game/story/CheckerForExitIsland.hpp"

#include "game/items/DropContainerManagerOpened.hpp"
#include "game/map/BackToMapPopup.hpp"
#include "game/story/StorySignals.hpp"

namespace game::story {

CheckerForExitIsland::CheckerForExitIsland() {
  engine::Bound<GoHomeDove>().Listen(this, &CheckerForExitIsland::GoHome);
}

/// Who had to leave things behind sees an offer first, if there is one to be seen.
void CheckerForExitIsland::GoHome() {
  if (_map.IsOpen()) return;
  const int windows = _windows.OpenWindows();
  const bool hasLeftThings = items::DropContainerManagerOpened::NoSpaceWasInDrop;
  if (hasLeftThings && _addInventoryOffer.CheckShowOffer("ExitIsland", nullptr) &&
      _windows.OpenWindows() > windows)
    _windows.OpenNext<map::BackToMapPopupManager>();
  else
    _windows.Window<map::BackToMapPopupManager, ui::Action>().Fire(nullptr);
}

}  // namespace game::story
