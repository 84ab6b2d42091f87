#include <gtest/gtest.h>

#include "engine/app/AppEvents.hpp"
#include "engine/container/Container.hpp"
#include "engine/network/Http.hpp"
#include "engine/services/Services.hpp"
#include "game/analytics/Install.hpp"
#include "game/bundles/Install.hpp"
#include "game/construction/Install.hpp"
#include "game/core/Install.hpp"
#include "game/core/LevelManager.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/Install.hpp"
#include "game/leaderboards/Install.hpp"
#include "game/map/Install.hpp"
#include "game/player/Install.hpp"
#include "game/progression/Install.hpp"
#include "game/save/Install.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/shop/Install.hpp"
#include "game/startup/Install.hpp"
#include "game/stations/Install.hpp"
#include "game/store/Install.hpp"
#include "game/ui/Install.hpp"
#include "game/windows/Install.hpp"
#include "game/world/Install.hpp"
#include "tests/TempFolder.hpp"

namespace install_test {

using namespace game;

TEST(Installed, EverythingFindsWhatItNeeds) {
  const TempFolder folder;
  engine::files::SetSaved(folder.Get());
  engine::Container run;
  run.Bind<engine::Http>();
  run.Bind<engine::AppPaused>();
  engine::BindServices(run);
  store::InstallStore(run);
  save::InstallSave(run);
  ui::InstallUi(run);
  core::InstallCore(run);
  items::InstallItems(run);
  startup::InstallStartup(run);
  player::InstallPlayer(run);
  map::InstallMap(run);
  analytics::InstallAnalytics(run);
  run.Start();
  run.Initialize();

  engine::Container scene(&run);
  core::InstallGameSignals(scene);
  core::InstallCoreOfScene(scene);
  ui::InstallUiOfScene(scene);
  world::InstallWorldOfScene(scene);
  construction::InstallConstructionOfScene(scene);
  progression::InstallProgressionOfScene(scene);
  items::InstallItemsOfScene(scene);
  stations::InstallStationsOfScene(scene);
  leaderboards::InstallLeaderboardsOfScene(scene);
  shop::InstallShopOfScene(scene);
  windows::InstallWindowsOfScene(scene);
  bundles::InstallBundlesOfScene(scene);
  map::InstallMapOfScene(scene);
  save::InstallSaveOfScene(scene);
  player::InstallPlayerOfScene(scene);
  scene.Start();
  scene.Initialize();
  scene.Tick();
  EXPECT_TRUE(scene.Get<save::SaveGameManager>().GetPlayer());
  EXPECT_TRUE(run.Get<save::IDataService>().Has("start.game.time.key"));
  EXPECT_EQ(&scene.Get<core::StatusSignals>().Show, &scene.Get<core::ShowStatus>());

  run.Get<core::StatisticsManager>().Start();
  scene.Get<core::StatisticsInc>().Fire("player.gameLaunch");
  EXPECT_EQ(run.Get<core::StatisticsManager>().Get("player.gameLaunch"), 1);
  engine::files::SetSaved({});
}

}  // namespace install_test
