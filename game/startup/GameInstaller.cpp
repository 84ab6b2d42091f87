// Binds the services that live for the whole run.
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/analytics/Install.hpp"
#include "game/core/Install.hpp"
#include "game/items/Install.hpp"
#include "game/map/Install.hpp"
#include "game/player/Install.hpp"
#include "game/quests/Install.hpp"
#include "game/save/Install.hpp"
#include "game/startup/Install.hpp"
#include "game/stations/Install.hpp"
#include "game/store/Install.hpp"
#include "game/ui/Install.hpp"

namespace game::startup {

void InstallRun(engine::Container& run) {
  store::InstallStore(run);
  save::InstallSave(run);
  ui::InstallUi(run);
  core::InstallCore(run);
  items::InstallItems(run);
  stations::InstallStations(run);
  InstallStartup(run);
  player::InstallPlayer(run);
  quests::InstallQuests(run);
  map::InstallMap(run);
  analytics::InstallAnalytics(run);
}

class GameInstaller : public engine::Installer {
  void Install(engine::Container& run) override {
    save::InstallStoredData(run);
    InstallRun(run);
  }
};
COMPONENT(GameInstaller)

}  // namespace game::startup
