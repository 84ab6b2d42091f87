#include <gmock/gmock.h>

#include "engine/app/AppEvents.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/store/InterstitialController.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/windows/OfferPopups.hpp"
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
  Films() { Play(0.1); }

  void Wait(double seconds) {
    for (; seconds > 0; seconds -= 0.1) {
      Play(0.1);
      films->Tick();
    }
  }

  /// What came of a film that is asked for now.
  std::vector<Result> Ask(Conduct conduct, double seconds = 1) {
    const auto results = std::make_shared<std::vector<Result>>();
    stubs.Set(engine::Service::Video, conduct);
    films->ShowVideo("repair", [=](Result result) { results->push_back(result); });
    Wait(seconds);
    return *results;
  }

  template <class Window>
  static bool IsOpen() {
    return engine::World::Find<Window>();
  }

  /// Asks for a film when there is none. Returns which window comforts the player, and closes it.
  std::string Comfort() {
    EXPECT_THAT(Ask(Conduct::Silent, 7), ElementsAre(Result::NoAdvertise));
    const std::string window = IsOpen<windows::UIVideoUnavailablePopup>() ? "gift"
                               : IsOpen<ui::UIAlertAttentionPopup>()      ? "notice"
                                                                          : "none";
    scene.Get<core::OnBackFull>().Fire();
    Wait(1);
    return window;
  }

  engine::Container& scene = Enter("Game");
  engine::ServiceStubs& stubs = scene.Get<engine::ServiceStubs>();
  Network network;
  const engine::Owned<AdvertiseShow> films =
      MadeIn<AdvertiseShow>(scene, As<save::IInternetReachability>(network));
};

TEST_F(Films, OnlyThoseSeenToTheEndSucceed) {
  EXPECT_TRUE(films->IsVideoReady());  // loaded before anybody asks for a film
  EXPECT_THAT(Ask(Conduct::Agree, 4), ElementsAre(Result::Success));
  EXPECT_THAT(Ask(Conduct::Refuse, 4), ElementsAre(Result::Close));
  EXPECT_THAT(Ask(Conduct::Fail, 4), ElementsAre(Result::Fail));
  EXPECT_THAT(Ask(Conduct::Fail, 7), ElementsAre(Result::NoAdvertise));  // no film could be loaded
  scene.Get<core::OnBackFull>().Fire();
  stubs.Set(engine::Service::Video, Conduct::Agree);
  Wait(4);
  EXPECT_TRUE(films->IsVideoReady());  // has loaded another film
  network.isThere = false;
  EXPECT_THAT(Ask(Conduct::Agree), ElementsAre());
  network.isThere = true;
  EXPECT_THAT(Ask(Conduct::Agree), ElementsAre(Result::Success));
}

TEST_F(Films, StopTheWorldBehindThem) {
  const double begun = engine::clock::Game();
  double ended = 0;
  films->ShowVideo("skill_buy", [&](Result) { ended = engine::clock::Game(); });
  Play(11);
  EXPECT_EQ(engine::clock::Game(), begun);
  EXPECT_EQ(ended, 0);
  Play(2);
  EXPECT_EQ(ended, begun);
  EXPECT_GT(engine::clock::Game(), begun);
}

TEST_F(Films, ThatNeverEndLetThePlayerGoOn) {
  std::vector<Result> results;
  stubs.Set(engine::Service::Video, Conduct::Silent);
  films->ShowVideo("skill_buy", [&](Result result) { results.push_back(result); });
  EXPECT_THAT(Ask(Conduct::Silent), ElementsAre());  // films come one at a time
  EXPECT_EQ(engine::clock::Scale(), 0);
  stubs.Set(engine::Service::Video, Conduct::Agree);
  engine::clock::Advance(100);
  Wait(0.1);
  EXPECT_THAT(results, ElementsAre(Result::Fail));
  EXPECT_EQ(engine::clock::Scale(), 1);
  EXPECT_THAT(Ask(Conduct::Agree, 5), ElementsAre(Result::Success));
}

/// By then the player does something else, and what the film was about may have changed.
TEST_F(Films, ThatAnswerTooLateCountForTheNextRequest) {
  std::vector<std::string> rewards;
  const auto ask = [&](const std::string& reward) {
    films->ShowVideo("repair", [&, reward](Result result) {
      if (result == Result::Success) rewards.push_back(reward);
    });
  };
  const auto askAndGoOn = [&](const std::string& reward, Conduct conduct = Conduct::Agree) {
    Wait(4);  // until a film is loaded
    stubs.Set(engine::Service::Video, conduct, 17);
    ask(reward);
    stubs.Set(engine::Service::Video, Conduct::Agree);
    auto& paused = engine::Scenes::RunServices().Get<engine::AppPaused>();
    paused.Fire(true);
    paused.Fire(false);
    Wait(13);
    EXPECT_EQ(engine::clock::Scale(), 1);
  };
  askAndGoOn("box");
  Wait(8);
  EXPECT_THAT(rewards, ElementsAre());
  ask("axe");
  EXPECT_THAT(rewards, ElementsAre("axe"));

  askAndGoOn("bed");
  ask("net");  // before the answer
  EXPECT_EQ(engine::clock::Scale(), 0);
  Wait(8);
  EXPECT_THAT(rewards, ElementsAre("axe", "net"));
  EXPECT_EQ(engine::clock::Scale(), 1);

  askAndGoOn("oar", Conduct::Silent);
  EXPECT_THAT(Ask(Conduct::Agree, 7), ElementsAre(Result::NoAdvertise));  // the answer may never come
  EXPECT_EQ(engine::clock::Scale(), 1);
}

TEST_F(Films, AreMadeUpForThreeTimesADay) {
  Ask(Conduct::Fail, 4);  // no film is ready any more
  stubs.Set(engine::Service::Video, Conduct::Silent);
  std::vector<std::string> windows;
  for (int time = 0; time < 4; ++time) windows.push_back(Comfort());
  EXPECT_THAT(windows, ElementsAre("gift", "gift", "gift", "notice"));
  engine::clock::Set(engine::clock::Utc() + 25 * 3600 * engine::clock::kTicksPerSecond);
  EXPECT_EQ(Comfort(), "gift");
  engine::clock::Set(engine::clock::Utc() - 99 * 3600 * engine::clock::kTicksPerSecond);
  for (int time = 0; time < 3; ++time) Comfort();
  engine::clock::Set(engine::clock::Utc() + 25 * 3600 * engine::clock::kTicksPerSecond);
  EXPECT_EQ(Comfort(), "gift");
}

TEST_F(Films, UncoverTheScreenWhenTheirSceneEnds) {
  stubs.Set(engine::Service::Video, Conduct::Agree, 5);
  scene.Get<AdvertiseShow>().ShowVideo("skill_buy", [](Result) {});
  Play(0.5);
  const auto isCovered = [] { return engine::Scenes::RunServices().Get<core::Loading>().IsShown(); };
  EXPECT_TRUE(isCovered());
  Enter("GameOver");
  EXPECT_FALSE(isCovered());
  EXPECT_EQ(engine::clock::Scale(), 1);
}

TEST_F(Films, HaveInterstitialsBesideThemThatNobodySees) {
  auto& interstitials = scene.Get<store::InterstitialController>();
  const auto isLoaded = [&] {
    interstitials.PreloadInBackpack();
    Play(0.1);
    return films->IsInterstitialReady();
  };
  scene.Get<core::StatisticsManager>().ClearLocal();
  const auto begin = [&] { scene.Get<core::StatisticsInc>().Fire("player.gameLaunch"); };
  begin();
  EXPECT_FALSE(isLoaded());
  begin();
  EXPECT_TRUE(isLoaded());
  interstitials.ShowInBackpack();
  EXPECT_TRUE(films->IsInterstitialReady());
  EXPECT_FALSE(interstitials.IsConditionForBackpack());
  engine::clock::Set(engine::clock::Utc() + 1800 * engine::clock::kTicksPerSecond);
  EXPECT_TRUE(interstitials.IsConditionForBackpack());
}

}  // namespace advertise_show_test
