#include <gmock/gmock.h>

#include "game/store/AdvertiseShow.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/startup/GameFixture.hpp"

namespace advertise_show_test {

using namespace game;
using engine::Conduct;
using store::AdvertiseShow;
using testing::ElementsAre;
using Result = AdvertiseShow::Result;

struct Network : save::IInternetReachability {
  bool IsInternetNotAvailable() const override { return !isThere; }
  bool isThere = true;
};

struct Films : GameFixture {
  /// What came of a film that is asked for now.
  std::vector<Result> Ask(Conduct conduct, double seconds = 1) {
    std::vector<Result> results;
    outside.Set(engine::Service::Video, conduct);
    films->ShowVideo("repair", [&](Result result) { results.push_back(result); });
    for (; seconds > 0; seconds -= 0.1) {
      Play(0.1);
      films->Tick();
    }
    scene.Get<core::OnBackFull>().Fire();
    return results;
  }

  engine::Container& scene = Enter("Game");
  engine::Outside& outside = scene.Get<engine::Outside>();
  Network network;
  const engine::Owned<AdvertiseShow> films =
      MadeIn<AdvertiseShow>(scene, As<save::IInternetReachability>(network));
};

TEST_F(Films, OnlyThoseSeenToTheEndSucceed) {
  EXPECT_THAT(Ask(Conduct::Agree), ElementsAre(Result::Success));
  EXPECT_THAT(Ask(Conduct::Refuse), ElementsAre(Result::Close));
  EXPECT_THAT(Ask(Conduct::Fail), ElementsAre(Result::Fail));
  EXPECT_THAT(Ask(Conduct::Fail), ElementsAre(Result::NoAdvertise));  // the next one couldn't be loaded
  EXPECT_THAT(Ask(Conduct::Silent, 5), ElementsAre());
  EXPECT_THAT(Ask(Conduct::Silent, 7), ElementsAre(Result::NoAdvertise));
  network.isThere = false;
  EXPECT_THAT(Ask(Conduct::Agree), ElementsAre());
  network.isThere = true;
  EXPECT_THAT(Ask(Conduct::Agree), ElementsAre(Result::Success));
}

TEST_F(Films, StopTheWorldBehindThem) {
  outside.Set(engine::Service::Video, Conduct::Agree, 2);  // to load it, and to see it
  films->ShowVideo("skill_buy", [](Result) {});
  Play(2.5);
  const double begun = engine::clock::Game();
  Play(1);
  EXPECT_EQ(engine::clock::Game(), begun);
  Play(1.5);
  EXPECT_GT(engine::clock::Game(), begun);
}

TEST_F(Films, ThatNeverEndLetThePlayerGoOn) {
  ASSERT_THAT(Ask(Conduct::Agree), ElementsAre(Result::Success));  // the next one is loaded
  std::vector<Result> results;
  outside.Set(engine::Service::Video, Conduct::Silent);
  films->ShowVideo("skill_buy", [&](Result result) { results.push_back(result); });
  Play(0.1);
  EXPECT_EQ(engine::clock::Scale(), 0);
  engine::clock::Advance(100);
  films->Tick();
  EXPECT_THAT(results, ElementsAre(Result::Fail));
  EXPECT_EQ(engine::clock::Scale(), 1);
}

TEST_F(Films, UncoverTheScreenWhenTheirSceneEnds) {
  outside.Set(engine::Service::Video, Conduct::Agree, 5);
  scene.Get<AdvertiseShow>().ShowVideo("skill_buy", [](Result) {});
  Play(0.5);
  const auto isCovered = [] { return engine::Scenes::RunServices().Get<core::Loading>().IsShown(); };
  EXPECT_TRUE(isCovered());
  Enter("GameOver");
  EXPECT_FALSE(isCovered());
}

}  // namespace advertise_show_test
