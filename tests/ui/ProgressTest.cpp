#include "engine/base/Clock.hpp"
#include "game/ui/Progress.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace progress_test {

using namespace game::ui;

using Progress = TouchedScreen;

TEST_F(Progress, AFillMovesSteadilyAlsoWhileTheGameStands) {
  auto& fill =
      Show<ContinuousFillImage>(R"({"Image": {"Kind": "Filled", "Fill": 0.25}, "ContinuousFillImage": {}})");
  const engine::Image& image = *fill.Owner().Find<engine::Image>();
  int ends = 0;
  fill.SetCallback([&] { ++ends; });
  engine::clock::SetScale(0);
  fill.Set(0.25f);
  Play(0.1);
  EXPECT_EQ(ends, 0);
  fill.Set(0.75f);
  Play(0.5);
  EXPECT_NEAR(image.Fill, 0.5f, 0.011f);
  fill.Set(0.25f);  // the fill turns back halfway
  Play(0.25);
  EXPECT_NEAR(image.Fill, 0.375f, 0.011f);
  Play(0.3);
  engine::clock::SetScale(1);
  EXPECT_EQ(image.Fill, 0.25f);
  EXPECT_EQ(ends, 1);
}

TEST_F(Progress, ABarIsSeenWhileThereIsSomethingToShow) {
  auto& bar = Show<UIProgressBarHideable>(R"({"use": "Widgets/PowerBar"})");
  const engine::Group& group = *bar.Owner().Find<engine::Group>();
  bar.Set(0.5f);
  Play(0.4);
  EXPECT_EQ(group.Alpha, 1);
  bar.Set(0.0005f);
  Play(0.1);
  bar.Set(0.3f);  // the bar comes back while fading
  Play(0.4);
  EXPECT_EQ(group.Alpha, 1);
  bar.Set(0);
  Play(0.3);
  EXPECT_EQ(group.Alpha, 0);
}

TEST_F(Progress, AReloadRunsEmpty) {
  auto& reload = Show<UIRoundProgressBar>(R"({"use": "Widgets/RoundProgress"})");
  const engine::Image& image = *reload.Owner().Child("Fill")->Find<engine::Image>();
  reload.StartProgress(2);
  Play(1);
  EXPECT_NEAR(image.Fill, 0.5f, 0.03f);
  reload.StartProgress(1);
  Play(0.5);
  EXPECT_NEAR(image.Fill, 0.5f, 0.05f);
  reload.Owner().SetActive(false);
  EXPECT_EQ(image.Fill, 0);
}

}  // namespace progress_test
