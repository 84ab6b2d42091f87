// The scenes of the game with everything that they are composed of.
#include "game/core/Statistics.hpp"
#include "game/save/SaveGameManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

struct ScenesOfGame : GameFixture {};

TEST_F(ScenesOfGame, EverythingFindsWhatItNeeds) {
  engine::Container& scene = Enter("Game");
  scene.Tick();
  EXPECT_TRUE(scene.Get<game::save::SaveGameManager>().GetPlayer());
  EXPECT_EQ(scene.Get<game::core::StatisticsManager>().Get("player.gameLaunch"), 1);
}

}  // namespace
