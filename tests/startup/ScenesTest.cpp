// The scenes of the game with everything that they are composed of.
#include <gmock/gmock.h>

#include "engine/app/AppEvents.hpp"
#include "engine/app/Window.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/network/Http.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/services/Services.hpp"
#include "game/core/Statistics.hpp"
#include "game/save/SaveGameManager.hpp"
#include "tests/scene/Authoring.hpp"

namespace scenes_of_game_test {

using namespace engine;
using namespace game;

struct ScenesOfGame : Authoring {
  ScenesOfGame() {
    Window::Open({.Offscreen = true});
    files::SetSaved(folder / "saved");
    Container& run = Scenes::RunServices();
    run.Bind<Http>();
    run.Bind<AppPaused>();
    BindServices(run);
  }
  ~ScenesOfGame() override {
    Scenes::Close();
    LastingValue::ResetAll();
    files::SetSaved({});
  }

  static Container& Enter(const std::string& name) {
    Scenes::Load(name);
    Scenes::ChangeIfAsked();
    return Scenes::Services();
  }
};

TEST_F(ScenesOfGame, EverythingFindsWhatItNeeds) {
  Container& scene = Enter("Game");
  scene.Tick();
  EXPECT_TRUE(scene.Get<save::SaveGameManager>().GetPlayer());
  EXPECT_EQ(scene.Get<core::StatisticsManager>().Get("player.gameLaunch"), 1);
}

}  // namespace scenes_of_game_test
