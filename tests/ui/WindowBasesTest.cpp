#include "engine/audio/Audio.hpp"
#include "engine/scene/Describe.hpp"
#include "game/startup/PauseWindow.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/WindowBases.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace window_bases_test {

using namespace game::ui;
using engine::Object;

using WindowBases = TouchedScreen;

struct PlayScreen : engine::Component, IPlayScreen {};
struct Popup : SlidingWindowPrefab {};
COMPONENT(PlayScreen)
COMPONENT(Popup)

TEST_F(WindowBases, PopupsStandBeforeTheScreenThatIsUp) {
  Object& controls = Object::Make("Controls");
  Object& windows = Object::Make("Windows");
  Popup& popup = Show<Popup>(R"({"Popup": {}})");
  const auto parent = [&] {
    popup.Hide(nullptr);
    popup.Show(nullptr);
    return popup.Owner().Parent()->Name();
  };
  EXPECT_EQ(parent(), "Canvas");
  windows.Add<UIHudInterface>();
  EXPECT_EQ(parent(), "Windows");
  controls.Add<UIHudController>();
  EXPECT_EQ(parent(), "Windows");
  Object& play = Object::Make("Play");
  play.Add<PlayScreen>();
  EXPECT_EQ(parent(), "Controls");
  play.DestroyNow();
  EXPECT_EQ(parent(), "Windows");
}

TEST_F(WindowBases, AWindowIsHeardWhenItOpensAndNotBefore) {
  Object::Make("Windows").Add<UIHudInterface>();
  engine::Container container;
  Object& window = MakeView(container, engine::TemplateFromText(R"({
      "AudioSource": {"Clip": "open", "PlayAtOnce": true}})"),
                            WindowType::Interface);
  const auto& sound = *window.Find<engine::AudioSource>();
  EXPECT_EQ(sound.LastClip(), nullptr);
  window.SetActive(true);
  EXPECT_EQ(engine::NameOf(sound.LastClip()), "open");
}

TEST_F(WindowBases, AnAnimatedWindowHasHiddenWhenItsClipIsOver) {
  auto& window = Show<game::startup::UIPauseView>(R"({"use": "Windows/Pause"})");
  bool isHidden = false;
  window.Show(nullptr);
  window.Hide([&] { isHidden = true; });
  Frame();
  EXPECT_FALSE(isHidden);
  Play(0.2);
  EXPECT_TRUE(isHidden);
  EXPECT_FALSE(window.Owner().IsActive());
}

}  // namespace window_bases_test
