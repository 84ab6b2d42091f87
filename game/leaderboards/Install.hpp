#pragma once

namespace engine {
class Container;
}

namespace game::leaderboards {

void InstallLeaderboardsOfScene(engine::Container& scene);

}  // namespace game::leaderboards
