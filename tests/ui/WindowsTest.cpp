#include <gmock/gmock.h>

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "tests/ui/BindWindows.hpp"

namespace windows_test {

using namespace game;
using namespace game::ui;
using testing::ElementsAre;

std::vector<std::string> story;

struct View : IWindowPrefab, engine::Alive {
  void Show(Action listen) override { listen(); }
  void Animate() override {}
  void Hide(Action onComplete) override { onComplete(); }
  void HideWithAnimation(Action onComplete) override { ended = std::move(onComplete); }
  void Unlisten() override {}
  Action ended;
};

template <char Name>
struct Logic : AbstractWindowManager<View> {
  using WindowLogic::Close;
  static void Say(const char* what) { story.push_back(std::string(1, Name) + " " + what); }
  void Show() override {
    Say("show");
    AbstractWindowManager::Show();
  }
  void Listen() override { Say("listen"); }
  void Unlisten() override { Say("deaf"); }
  void Hide(Action onComplete) override {
    Say("hide");
    AbstractWindowManager::Hide(std::move(onComplete));
  }
};
struct Base : Logic<'B'> {};
struct Chest : Logic<'C'> {};
struct Ask : Logic<'A'>, IPopUp, IOpen<int> {
  void Open(int value) override { Say(std::to_string(value).c_str()); }
};
struct Prize : Logic<'P'>, IPopUp {};
struct Offer : Logic<'O'>, IPopUp, IPausesTime {};
struct Map : Logic<'M'>, IRootWindow {};
struct Bag : Logic<'G'>, IRootWindow, IOpen<int> {
  void Open(int value) override { Say(std::to_string(value).c_str()); }
};
struct Wheel : Logic<'R'>, IPopUp {
  void Hide(Action onComplete) override {
    Logic::Hide(std::move(onComplete));
    Do(std::exchange(onHidden, nullptr));
  }
  Action onHidden;
};
struct Wreck : Logic<'W'>, IOpen<int> {
  void Open(int) override { Say("open"); }
  void Listen() override { throw std::logic_error("it has sunk"); }
};
struct Letter : Logic<'L'>, IPopUp {
  void Animate() override { throw std::logic_error("it is wet"); }
};
struct News : Logic<'N'> {
  void Show() override {
    Logic::Show();
    Do(std::exchange(onShow, nullptr));
  }
  Action onShow;
};
struct PauseListener {
  PauseListener() {
    engine::Bound<core::Pause>().Listen(this, &PauseListener::OnPause);
    engine::Bound<core::PauseSettings>().Listen(this, &PauseListener::OnPauseTime);
  }
  void OnPause(bool pause) { story.push_back(pause ? "pause" : "go on"); }
  void OnPauseTime(bool isPaused) { story.push_back(isPaused ? "time stops" : "time goes on"); }
};

struct Windows : testing::Test {
  Windows() {
    BindWindows(scene);
    scene.Bind<PauseListener>().AtStart();
    scene.Bind<View>();
    scene.Bind<Base, IWindowManager>();
    scene.Bind<Chest, IWindowManager>();
    scene.Bind<Ask, IWindowManager>();
    scene.Bind<Prize, IWindowManager>();
    scene.Bind<Offer, IWindowManager>();
    scene.Bind<Map, IWindowManager>();
    scene.Bind<Bag, IWindowManager>();
    scene.Bind<Wheel, IWindowManager>();
    scene.Bind<Wreck, IWindowManager>();
    scene.Bind<Letter, IWindowManager>();
    scene.Bind<News, IWindowManager>();
    scene.Start();
    Open<Base>();
    story.clear();
  }
  template <class T, class... Value>
  void Open(Value... value) {
    scene.Get<WindowsController>().Window<T, Value...>().Fire(value...);
  }
  int OpenWindows() { return scene.Get<WindowsController>().OpenWindows(); }
  void Back() { scene.Get<core::OnBack>().Fire(); }

  engine::Container scene;
};

TEST_F(Windows, APlainWindowHidesTheOneBelow) {
  Open<Chest>();
  EXPECT_THAT(story, ElementsAre("B hide", "B deaf", "C show", "C listen", "pause"));
  story.clear();
  Back();
  Back();
  EXPECT_THAT(story, ElementsAre("C hide", "C deaf", "B show", "B listen", "go on"));
}

TEST_F(Windows, APopupLeavesTheOneBelowVisibleAndAnimatesOut) {
  Open<Ask>(7);
  EXPECT_THAT(story, ElementsAre("B deaf", "pause", "A 7", "A show", "A listen"));
  story.clear();
  Back();
  Back();
  EXPECT_THAT(story, ElementsAre("A deaf", "A deaf"));  // or Enter could press the popup's button
  story.clear();
  scene.Get<View>().ended();
  EXPECT_THAT(story, ElementsAre("A hide", "A deaf", "B listen", "go on"));
  EXPECT_EQ(OpenWindows(), 1);
}

TEST_F(Windows, APopupThatComesWhileAWindowOpensLiesOverIt) {
  scene.Get<News>().onShow = [this] { Open<Ask>(1); };
  Open<News>();
  story.clear();
  Back();
  scene.Get<View>().ended();
  EXPECT_THAT(story, ElementsAre("A deaf", "A hide", "A deaf", "N listen"));
  EXPECT_EQ(OpenWindows(), 2);
}

TEST_F(Windows, APopupThatOpensAgainOverAnotherLeavesAtOnce) {
  Open<Ask>(1);
  Open<Prize>();
  Open<Ask>(2);
  for (const int left : {2, 1}) {
    Back();
    scene.Get<View>().ended();
    EXPECT_EQ(OpenWindows(), left);
  }
}

TEST_F(Windows, TimeStopsWhileOneThatPausesItCanBeSeen) {
  const auto tell = [] {
    std::string told;
    for (const std::string& each : std::exchange(story, {}))
      if (each.starts_with("time")) told += each;
    return told;
  };
  Open<Offer>();
  EXPECT_EQ(tell(), "time stops");
  Open<Ask>(1);
  EXPECT_EQ(tell(), "");
  Open<Chest>();
  EXPECT_EQ(tell(), "time goes on");
  Back();
  EXPECT_EQ(tell(), "time stops");
  scene.Get<WindowsController>().Close<Offer>();
  EXPECT_EQ(tell(), "time goes on");
  Open<Offer>();
  scene.Get<core::OnBackFull>().Fire();
  EXPECT_EQ(tell(), "time stopstime goes on");
}

TEST_F(Windows, ARootWindowClosesWhatLiesAboveTheBase) {
  Open<Chest>();
  Open<Ask>(1);
  story.clear();
  Open<Map>();
  EXPECT_THAT(story, ElementsAre("A hide", "A deaf", "C listen", "C hide", "C deaf", "B show", "B listen",
                                 "go on", "B hide", "B deaf", "M show", "M listen", "pause"));
}

TEST_F(Windows, ARootWindowThatOpensAgainOverAnotherComesOnlyOnce) {
  Open<Bag>(1);
  Open<Map>();
  Open<Bag>(2);
  story.clear();
  Back();
  EXPECT_THAT(story, ElementsAre("G hide", "G deaf", "M show", "M listen"));
  Back();
  EXPECT_EQ(OpenWindows(), 1);
}

TEST_F(Windows, OneKeepsItsValueWhateverOpensWhenOthersCloseForIt) {
  scene.Get<Wheel>().onHidden = [this] { Open<Ask>(1); };
  Open<Wheel>();
  story.clear();
  Open<Bag>(2);
  EXPECT_THAT(story, testing::IsSupersetOf({"A 1", "G 2"}));
  EXPECT_EQ(OpenWindows(), 2);
}

TEST_F(Windows, OneThatClosesByItselfLeavesThoseAboveIt) {
  Open<Chest>();
  Open<Prize>();
  Open<Ask>(1);
  story.clear();
  for (int times = 0; times < 2; ++times) scene.Get<Prize>().Close();
  EXPECT_THAT(story, ElementsAre("P hide", "P deaf", "C deaf"));
  story.clear();
  for (int times = 0; times < 2; ++times) scene.Get<Chest>().Close();
  EXPECT_THAT(story, ElementsAre("C hide", "C deaf", "B show", "B listen", "B deaf"));
  story.clear();
  Back();
  scene.Get<View>().ended();
  EXPECT_THAT(story, ElementsAre("A deaf", "A hide", "A deaf", "B listen", "go on"));
}

TEST_F(Windows, OneClosesAlsoWhileAPopupStillLeaves) {
  Open<Chest>();
  Open<Ask>(1);
  Back();
  scene.Get<Chest>().Close();
  EXPECT_EQ(OpenWindows(), 1);
  scene.Get<View>().ended();
  EXPECT_EQ(OpenWindows(), 1);
}

TEST_F(Windows, AQueuedWindowCutsTheClosingShort) {
  Open<Ask>(1);
  scene.Get<WindowsController>().OpenNext<Chest>();
  Back();
  EXPECT_EQ(OpenWindows(), 2);
  scene.Get<View>().ended();  // too late to close anything
  EXPECT_EQ(OpenWindows(), 2);
  EXPECT_THROW(Open<Chest>(1), std::logic_error);
  scene.Get<core::UnloadLevel>().Fire();
  EXPECT_EQ(OpenWindows(), 0);
}

TEST_F(Windows, WhatCannotBeOpenedLeavesTheOneBelow) {
  EXPECT_THROW(Open<Wreck>(1), std::logic_error);
  EXPECT_THAT(story,
              ElementsAre("B hide", "B deaf", "W open", "W show", "W hide", "W deaf", "B show", "B listen"));
  story.clear();
  EXPECT_THROW(Open<Letter>(), std::logic_error);
  EXPECT_THAT(story,
              ElementsAre("B deaf", "pause", "L show", "L listen", "L hide", "L deaf", "B listen", "go on"));
  EXPECT_EQ(OpenWindows(), 1);
}

}  // namespace windows_test
