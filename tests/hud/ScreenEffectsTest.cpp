/*
 * Plays three effects that cover the screen and checks what is lit at chosen moments: the zones
 * that tell where a hit came from, the flash of a hit or of failing health, and the shading that
 * hides an action. Each view is shown from a template, and signals such as damage, pause and
 * unloading are plain local objects fired by hand. Time passes through Play, except for the flash,
 * whose manager is ticked after each frame by the test itself.
 */
#include <gmock/gmock.h>

#include "engine/scene/Asset.hpp"
#include "game/hud/ScreenEffects.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace screen_effects_test {

using namespace game;
using namespace game::hud;
using testing::ElementsAre;

struct ScreenEffects : TouchedScreen {};

TEST_F(ScreenEffects, AHitLightsTheSideItCameFrom) {
  engine::Object& player = engine::Object::Make("Player");
  player.Add<player::Movement>();
  // The player stays at the origin, so a hit's position is also its direction. Facing x, a hit
  // from (1, 0, -5) is on the right because z outweighs x, and the height of 3 in the first case
  // changes nothing.
  player.SetAngles({0, 90, 0});  // looks along x
  core::DamageWithPosition hits;
  auto& zones = Show<UIZoneDamage>(R"({"use": "Widgets/ZoneDamage"})");
  zones.Inject(&hits);
  const struct {
    glm::vec3 from;
    const char* side;
  } cases[] = {{{5, 3, 0}, "Front"}, {{-5, 0, 1}, "Back"}, {{1, 0, -5}, "Right"}, {{0, 0, 5}, "Left"}};
  for (const auto& [from, side] : cases) {
    hits.Fire("Shark", 16, from);
    Play(0.3);
    for (const char* zone : {"Front", "Back", "Right", "Left"})
      EXPECT_EQ(zones.Owner().Child(zone)->IsActive(), std::string(zone) == side) << zone;
    EXPECT_EQ(zones.Owner().Child(side)->Find<engine::Group>()->Alpha, 1);
    // 1.3 s after the hit its zone is dark again, so the next case starts with none lit.
    Play(1);
    EXPECT_FALSE(zones.Owner().Child(side)->IsActive());
  }
}

TEST_F(ScreenEffects, TheScreenFlashesForAsLongAsHardlyAnyHealthIsLeft) {
  const player::StatusesSettings settings{
      .Settings = {{.Uid = "Health"}, {.Uid = "Hunger"}, {.Uid = "Thirst"}}};
  const auto status = MadeOf<player::PlayerStatus>(settings);
  core::Damage damage;
  core::PauseSettings pause;
  core::UnloadLevel unload;
  status->Health.Value = 50;
  auto& view = Show<DamageShowView>(R"({"use": "Windows/DamageShow"})");
  const engine::Object& flash = *view.Owner().Child("Flash");
  const auto manager = MadeOf<DamageShowManager>(view, damage, *status, pause, unload);
  const auto play = [&](double seconds) {
    for (; seconds > 0; seconds -= 0.02) {
      Frame();
      manager->Tick();
    }
  };
  play(0.1);
  EXPECT_FALSE(flash.IsActive());
  // At a health of 50 a hit flashes once, for less than 1.1 s. At 0, below, the flash goes on for
  // 3 s without any hit.
  damage.Fire(true, "Shark", 5);
  play(0.1);
  EXPECT_TRUE(flash.IsActive());
  play(1);
  EXPECT_FALSE(flash.IsActive());

  status->Health.Value = 0;
  play(3);
  EXPECT_TRUE(flash.IsActive());
  // A pause puts the flash out at once, and a hit during it lights nothing. Afterwards the flash
  // resumes by itself, as health is still 0.
  pause.Fire(true);
  damage.Fire(true, "Shark", 5);
  EXPECT_FALSE(flash.IsActive());
  pause.Fire(false);
  play(0.1);
  EXPECT_TRUE(flash.IsActive());
  status->Health.Value = 1;
  play(0.1);
  EXPECT_FALSE(flash.IsActive());
  unload.Fire();
  damage.Fire(true, "Shark", 5);
  EXPECT_FALSE(flash.IsActive());
}

TEST_F(ScreenEffects, SomethingHappensWhileTheScreenIsDark) {
  auto& shading = Show<Shading>(R"({"use": "Windows/Shading"})");
  std::vector<std::string> done;
  // The text is captured by value because the parameter is gone by the time the action runs.
  const auto act = [&](const char* what) { return [&, what] { done.push_back(what); }; };
  shading.ShowShading(act("sleep"), true);
  Play(0.5);
  EXPECT_THAT(done, ElementsAre());
  EXPECT_EQ(shading.Owner().Find<engine::Image>()->Color.a, 1);
  Play(0.2);
  EXPECT_THAT(done, ElementsAre("sleep"));
  EXPECT_TRUE(shading.Owner().IsActive());
  Play(0.8);
  EXPECT_FALSE(shading.Owner().IsActive());

  shading.ShowShading(act("replaced"), false);
  Play(0.3);
  // The second call comes before the dark moment of the first, so the first action is dropped and
  // never runs.
  shading.ShowShading(act("travel"), false);
  Play(0.7);
  EXPECT_THAT(done, ElementsAre("sleep", "travel"));
  EXPECT_FALSE(shading.Owner().IsActive());
}

}  // namespace screen_effects_test
