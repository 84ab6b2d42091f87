#include "game/leaderboards/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/leaderboards/GetServerTime.hpp"
#include "game/leaderboards/RatingDoveSender.hpp"

namespace game::leaderboards {

void InstallLeaderboardsOfScene(engine::Container& scene) {
  scene.Bind<GetServerTime>();
  scene.Bind<RatingDoveSender>();
}

}  // namespace game::leaderboards
