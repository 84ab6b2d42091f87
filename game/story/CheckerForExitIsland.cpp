#include "game/story/CheckerForExitIsland.hpp"

#include "game/items/DropContainerManagerOpened.hpp"
#include "game/map/BackToMapPopup.hpp"
#include "game/story/StorySignals.hpp"

namespace game::story {

CheckerForExitIsland::CheckerForExitIsland() {
  engine::Bound<GoHomeDove>().Listen(this, &CheckerForExitIsland::GoHome);
}

void CheckerForExitIsland::GoHome() {
  if (_map.IsOpen()) return;
  const bool hasLeftThings = items::DropContainerManagerOpened::NoSpaceWasInDrop;
  if (hasLeftThings && _addInventoryOffer.CheckShowOffer("ExitIsland", nullptr))
    _windows.OpenNext<map::BackToMapPopupManager>();
  else
    _windows.Window<map::BackToMapPopupManager, ui::Action>().Fire(nullptr);
}

}  // namespace game::story
