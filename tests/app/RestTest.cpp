#include <SDL.h>
#include <gmock/gmock.h>

#include "engine/app/AppEvents.hpp"
#include "engine/app/Rest.hpp"
#include "engine/app/SystemEvents.hpp"
#include "engine/app/Window.hpp"
#include "engine/audio/AudioDevice.hpp"
#include "engine/base/Clock.hpp"
#include "engine/input/Input.hpp"
#include "engine/network/Http.hpp"
#include "engine/scene/SceneLoading.hpp"
#include "engine/services/Notifications.hpp"
#include "engine/services/Services.hpp"
#include "tests/scene/Authoring.hpp"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct SystemTest : Authoring {
  SystemTest() {
    Window::Open({.Offscreen = true});
    TakeSystemEvents();
    Input::BeginFrame();
  }
  ~SystemTest() override {
    Window::CaptureMouse(false);
    Input::SetByTouch(false);
    for (const Uint8 what : {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_FOCUS_GAINED}) Change(what);
    Input::BeginFrame();
  }

  static void Report(SDL_Event event) { SDL_PushEvent(&event); }
  static void Change(Uint8 what) {
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = what;
    Report(event);
    TakeSystemEvents();
  }
  static void Move(int right) {
    SDL_Event event{.type = SDL_MOUSEMOTION};
    event.motion.xrel = right;
    Report(event);
  }
  static void Click(Uint32 what, int x = 0, int y = 0) {
    SDL_Event event{.type = what};
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = x;
    event.button.y = y;
    Report(event);
  }
  static void Touch(Uint32 what, SDL_FingerID finger = 0) {
    SDL_Event event{.type = what};
    event.tfinger.fingerId = finger;
    event.tfinger.x = event.tfinger.y = 0.25f;
    Report(event);
  }
  static void Frame() {
    TakeSystemEvents();
    Input::BeginFrame();
  }
};

TEST_F(SystemTest, WhatTheMouseDoesElsewhereIsNoneOfTheGame) {
  Window::CaptureMouse(true);
  Change(SDL_WINDOWEVENT_FOCUS_LOST);
  Move(500);
  TakeSystemEvents();
  Change(SDL_WINDOWEVENT_FOCUS_GAINED);
  Move(7);
  Frame();
  EXPECT_EQ(Input::Look().x, 7);
}

/// The Alt of Alt+Tab would free the mouse.
TEST_F(SystemTest, WhatWasPressedForTheDesktopIsNoneOfTheGame) {
  Change(SDL_WINDOWEVENT_FOCUS_LOST);
  SDL_Event focus{.type = SDL_WINDOWEVENT}, alt{.type = SDL_KEYDOWN};
  focus.window.event = SDL_WINDOWEVENT_FOCUS_GAINED;
  alt.key.keysym.scancode = SDL_SCANCODE_LALT;
  Report(focus);
  Report(alt);
  Frame();
  EXPECT_FALSE(Input::IsDown("Left Alt"));
  Report(alt);
  Frame();
  EXPECT_TRUE(Input::IsDown("Left Alt"));
}

TEST_F(SystemTest, AFingerIsNoMouseThoughTheSystemReportsBoth) {
  Window::CaptureMouse(true);
  Touch(SDL_FINGERDOWN);
  Click(SDL_MOUSEBUTTONDOWN);
  Move(30);
  Frame();
  EXPECT_TRUE(Input::IsByTouch());
  EXPECT_FALSE(Window::IsMouseCaptured());
  ASSERT_EQ(Input::Fingers().size(), 1u);
  EXPECT_EQ(Input::Fingers()[0].position, 0.25f * glm::vec2(Window::Size()) * glm::vec2(1, 3));
  Touch(SDL_FINGERUP);
  Click(SDL_MOUSEBUTTONUP);
  Frame();
  Frame();
  EXPECT_TRUE(Input::IsByTouch());
  EXPECT_THAT(Input::Fingers(), IsEmpty());

  Move(0);  // the system reports a pointer that hasn't moved
  Frame();
  EXPECT_TRUE(Input::IsByTouch());
  Move(3);
  Click(SDL_MOUSEBUTTONDOWN);
  Frame();
  EXPECT_TRUE(Window::IsMouseCaptured());
  EXPECT_EQ(Input::Fingers().size(), 1u);
}

TEST_F(SystemTest, ATouchWhoseEndGoesToAnotherWindowIsOver) {
  Window::CaptureMouse(true);
  Touch(SDL_FINGERDOWN, 1);
  Click(SDL_MOUSEBUTTONDOWN);
  Frame();
  Change(SDL_WINDOWEVENT_FOCUS_LOST);
  Change(SDL_WINDOWEVENT_FOCUS_GAINED);
  Frame();
  Frame();
  Move(3);
  Click(SDL_MOUSEBUTTONDOWN);
  Frame();
  EXPECT_TRUE(Window::IsMouseCaptured());
  EXPECT_EQ(Input::Fingers().size(), 1u) << "the mouse is one again";
  Click(SDL_MOUSEBUTTONUP);
  Frame();
  Frame();

  Touch(SDL_FINGERDOWN, 2);
  Click(SDL_MOUSEBUTTONDOWN);
  Frame();
  EXPECT_TRUE(Input::IsByTouch()) << "the click is its echo";
  ASSERT_EQ(Input::Fingers().size(), 1u);
  EXPECT_EQ(Input::Fingers()[0].id, 0);
}

/// Nothing reports how the mouse got there: it was a finger or another window that had it last.
TEST_F(SystemTest, AClickActsWhereTheMouseIs) {
  const auto click = [](int x, int y) {
    for (const Uint32 what : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) Click(what, x, y);
    Frame();
    const glm::vec2 pressed = Input::Pointer().pressed;
    Frame();
    EXPECT_TRUE(Input::Pointer().wentUp);
    EXPECT_EQ(Input::Pointer().position, pressed);
    return pressed;
  };
  const auto tap = [] {
    for (const Uint32 what : {SDL_FINGERDOWN, SDL_FINGERUP}) Touch(what);
    for (int frame = 0; frame < 2; ++frame) Frame();
  };
  const glm::ivec2 size = Window::Size(), larger = size + 100;
  EXPECT_EQ(click(30, 50), glm::vec2(30, size.y - 50));
  tap();
  EXPECT_EQ(click(70, 50), glm::vec2(70, size.y - 50));

  Window::CaptureMouse(true);
  Window::SetSize(larger);
  EXPECT_EQ(click(70, 50), glm::vec2(larger) / 2.f) << "a captured mouse is the crosshair";
  tap();
  EXPECT_EQ(click(70, 50), glm::vec2(larger) / 2.f);

  Window::CaptureMouse(false);
  Window::SetSize(size);
  EXPECT_EQ(click(70, 50), glm::vec2(70, size.y - 50));
}

struct RestTest : SystemTest {
  RestTest() {
    files::SetSaved(saved.Get());
    clock::Detach(clock::kUnixEpoch);
    Container& run = Scenes::RunServices();
    run.Bind<AppFocused>();
    run.Bind<AppPaused>();
    run.Bind<AppResting>();
    run.Bind<Http>();
    BindServices(run);
    run.Get<AppFocused>().Listen(this, &RestTest::OnFocused);
    run.Get<AppPaused>().Listen(this, &RestTest::OnPaused);
    while (IsSceneLoading()) Scenes::ChangeIfAsked();
  }
  ~RestTest() override {
    Change(SDL_WINDOWEVENT_RESTORED);
    Change(SDL_WINDOWEVENT_FOCUS_GAINED);
    Scenes::Close();
    clock::Reset();
    files::SetSaved({});
  }
  void OnFocused(bool focused) { told.push_back(focused ? "played" : "rests"); }
  void OnPaused(bool paused) { told.push_back(paused ? "hidden" : "seen"); }
  std::vector<std::string> After(Uint8 what) {
    Change(what);
    rest.Update();
    return std::exchange(told, {});
  }

  const TempFolder saved;
  Rest rest;
  std::vector<std::string> told;
};

TEST_F(RestTest, BeginsAndEndsWithTheWindowsFocus) {
  EXPECT_FALSE(rest.Update());
  EXPECT_THAT(After(SDL_WINDOWEVENT_FOCUS_LOST), ElementsAre("rests"));
  EXPECT_TRUE(rest.Update());
  EXPECT_TRUE(IsAudioPaused());
  EXPECT_THAT(After(SDL_WINDOWEVENT_MINIMIZED), ElementsAre("rests", "hidden"));
  EXPECT_THAT(After(SDL_WINDOWEVENT_RESTORED), ElementsAre("seen", "rests"));
  EXPECT_THAT(After(SDL_WINDOWEVENT_FOCUS_GAINED), ElementsAre("played"));
  EXPECT_FALSE(IsAudioPaused());

  Write("scenes/Next.json", "[]");
  Scenes::LoadLater("Next");
  EXPECT_THAT(After(SDL_WINDOWEVENT_MINIMIZED), IsEmpty()) << "what loads is loaded first";
  while (IsSceneLoading()) Scenes::ChangeIfAsked();
  EXPECT_THAT(After(SDL_WINDOWEVENT_MINIMIZED), ElementsAre("rests", "hidden"));
}

TEST_F(RestTest, LetsDueMessagesAppear) {
  Scenes::RunServices().Get<Notifications>().Start({.Title = "Furnace", .Message = "done", .Delay = 20});
  Change(SDL_WINDOWEVENT_MINIMIZED);
  rest.Update();
  const auto shown = [] { return Scenes::RunServices().Get<ServiceStubs>().Notes(); };
  Rest::GoOn(0.1);
  EXPECT_THAT(shown(), IsEmpty());
  clock::Set(clock::Utc() + 20 * clock::kTicksPerSecond);
  Rest::GoOn(0.1);
  EXPECT_THAT(shown(), ElementsAre("Phone: notify Furnace: done"));
}

}  // namespace
}  // namespace engine
