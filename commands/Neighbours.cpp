// Lets scripts see what players would if there were other games of ours.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/store/CrossPromoWindow.hpp"

namespace neighbours_scripts {

using namespace engine;

/// From the next start on the server knows the list that lies beside this file. Its pictures are some of
/// ours.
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

}  // namespace neighbours_scripts
