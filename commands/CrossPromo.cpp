// Lets scripts see the window that would advertise other games of ours. There are none yet.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/store/CrossPromoWindow.hpp"

namespace cross_promo_scripts {

using namespace engine;

/// From the next start on the server has the list of games in tests/play/neighbours, with two of this game's
/// pictures.
const script::Command kNeighbours("neighbours", [] {
  const Path pictures = files::Saved() / "neighbours";
  for (const char* const name : {"calm_tower.png", "calm_night.png"})
    files::Write(pictures / "online/crosspromo" / name,
                 files::Read(files::Made(Path("WindowSprites") / name)).value());
  files::LayOver(pictures);
  files::LayOver(files::Authored("../tests/play/neighbours"));
});

const script::Command kNeighbour("neighbour", [] {
  Scenes::Services().Get<game::store::CrossPromoWindowStarter>().Start();
});

}  // namespace cross_promo_scripts
