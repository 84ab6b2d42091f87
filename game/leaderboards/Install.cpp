#include "game/leaderboards/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/leaderboards/GeneralSender.hpp"
#include "game/leaderboards/LeadersBoardStation.hpp"
#include "game/leaderboards/LeadersBoardWindow.hpp"
#include "game/leaderboards/RatingDoveSender.hpp"
#include "game/leaderboards/TournamentNews.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::leaderboards {

void InstallLeaderboardsOfScene(engine::Container& scene) {
  scene.Bind<TopTableIOServer, ITopTableIO>();
  scene.Bind<LeadersBoardManager>();
  scene.Bind<GeneralSender>().AtStart();
  scene.Bind<SendSignal>();
  scene.Bind<TournamentsManager>();
  scene.BindInstance(engine::Asset<TournamentsData>("TournamentsData"));
  scene.Bind<GetServerTime>();
  scene.Bind<ServerCreateId>();
  scene.Bind<ServerSendName>();
  scene.Bind<ServerSendScore>();
  scene.Bind<ServerGetTop>();
  scene.Bind<ServerGetMyPlace>();
  scene.Bind<ServerStartTournament>();
  scene.Bind<RatingDoveManager>();
  scene.Bind<RatingDoveSender>();
  scene.Bind<LeadersBoardStationDefineViewManager>().AtStart();
  scene.Bind<LeadersBoardWindowStarter>();
  scene.Bind<TournamentNews>();
  scene.Bind<LeadersBoardDestroyedWindowManager>().AtStart();
  ui::BindView<LeadersBoardOrdinaryView>(scene, "LeadersBoardOrdinaryPanel");
  ui::BindManager<LeadersBoardOrdinaryWindowManager, core::IStepable>(scene);
}

}  // namespace game::leaderboards
