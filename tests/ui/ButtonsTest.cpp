#include <gmock/gmock.h>

#include "game/ui/PriceButtons.hpp"
#include "game/ui/Tabs.hpp"
#include "game/ui/UnfoldButton.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace buttons_test {

using namespace game::ui;
using engine::Object;
using testing::ElementsAre;

struct Buttons : TouchedScreen {
  Action Say(const std::string& what) {
    return [=, this] { heard.push_back(what); };
  }
  static void Tap(const glm::vec2& from, const glm::vec2& to) {
    Press(from);
    Move(to);
    Release(to);
  }
  static std::vector<std::string> Seen(const Object& parent) {
    std::vector<std::string> names;
    for (const Object* child : parent.Children())
      if (child->IsActive()) names.push_back(child->Name());
    return names;
  }

  std::vector<std::string> heard;
};

TEST_F(Buttons, ClickWhenLetGoNearEnough) {
  constexpr glm::vec2 kPress(300, 360), kInside(320, 370), kBeside(300, 600), kFar(1000, 360);
  const struct {
    const char* button;
    glm::vec2 release;
    void (*prepare)(UISimpleButton&);
    std::vector<std::string> heard;
  } cases[] = {
      {"UISimpleButton", kInside, nullptr, {"down", "up", "click"}},
      {"UISimpleButton", kBeside, nullptr, {"down", "up", "click"}},
      {"UISimpleButton", kFar, nullptr, {"down", "up"}},
      {"UIButton", kFar, nullptr, {"down", "up", "click"}},
      {"UISimpleButton", kInside, [](auto& button) { button.SetUpClick(true); }, {"down", "up", "click"}},
      {"UISimpleButton", kBeside, [](auto& button) { button.SetUpClick(true); }, {"down", "up"}},
      {"UISimpleButton", kInside, [](auto& button) { button.SetBlocked(true); }, {"up"}},
  };
  for (const auto& [name, release, prepare, expected] : cases) {
    auto& button =
        Show<UISimpleButton>(R"({"use": "Controls/Button", ")" + std::string(name) + "\": {}}", kPress);
    button.Listen(Say("click"), [&](bool pressed, auto*) { heard.push_back(pressed ? "down" : "up"); });
    if (prepare) prepare(button);
    Tap(kPress, release);
    EXPECT_EQ(heard, expected) << name << " let go at " << release.x << ", " << release.y;
    button.Owner().DestroyNow();
    heard.clear();
  }
}

TEST_F(Buttons, AreFreeAndNotClickedWhenTheScreenIsLost) {
  auto& button = Show<UISimpleButton>(R"({"use": "Controls/Button", "UISimpleButton": {}})");
  button.Listen(Say("click"), [&](bool pressed, auto*) { heard.push_back(pressed ? "down" : "up"); });
  Press({540, 360});
  engine::Input::ReleaseAll();
  Frame();
  EXPECT_THAT(heard, ElementsAre("down", "up"));
  EXPECT_FALSE(*UISimpleButton::IsPressed);
}

TEST_F(Buttons, LetGoOfTheFingerWhenTheyAreHidden) {
  auto& button = Show<UISimpleButton>(R"({"use": "Controls/Button", "UISimpleButton": {}})");
  Press({540, 360});
  Play(0.2);
  EXPECT_TRUE(*UISimpleButton::IsPressed);
  EXPECT_FLOAT_EQ(button.Owner().LocalScale().x, 0.9f);
  button.Owner().SetActive(false);
  EXPECT_FALSE(*UISimpleButton::IsPressed);
  button.Owner().SetActive(true);
  Play(0.2);
  EXPECT_FLOAT_EQ(button.Owner().LocalScale().x, 1);
}

TEST_F(Buttons, ReachNobodyOnceUnlistened) {
  auto& button = Show<UISimpleButton>(R"({"Image": {}, "UISimpleButton": {}})");
  button.Listen(Say("click"));
  button.Listen([&](const std::string& uid) { heard.push_back(uid); }, "Vk");
  button.Listen([&](int id) { heard.push_back(std::to_string(id)); }, 7);
  button.Click();
  button.Unlisten();
  button.Click();
  EXPECT_THAT(heard, ElementsAre("click", "Vk", "7"));
}

TEST_F(Buttons, WaitBetweenClicks) {
  auto& button =
      Show<UISimpleButton>(R"({"use": "Widgets/WaitButton", "ButtonWithWaitTimer": {"_timer": 3}})");
  button.Listen(Say("click"));
  const auto seconds = [&] { return button.Owner().At("Waiting/Seconds")->Find<engine::Label>()->GetText(); };
  Play(0.4);
  button.Click();  // too early for a click
  Play(0.3);
  EXPECT_THAT(Seen(button.Owner()), ElementsAre("Ready"));
  button.Click();
  Play(0.7);
  button.Click();
  EXPECT_THAT(Seen(button.Owner()), ElementsAre("Waiting"));
  EXPECT_EQ(seconds(), "2");
  Play(2.5);
  button.Click();
  EXPECT_THAT(heard, ElementsAre("click", "click"));
}

TEST_F(Buttons, TabsShowTheChosenOne) {
  auto& places = Show<UITabsSwitcher>(R"({"UITabsSwitcher": {"_tabs": ["A", "B"]}, "children": [
    {"name": "A", "use": "Widgets/Tab"}, {"name": "B", "use": "Widgets/Tab", "position": [200, 0, 0]}]})");
  const Object& second = *places.Owner().Child("B");
  places.Select(1);
  EXPECT_THAT(Seen(second), ElementsAre("Label"));  // does nothing before `Listen`
  places.Listen([&](int tab) { heard.push_back(std::to_string(tab)); });
  const glm::vec2 middle = second.Find<engine::Rect>()->Middle();
  Tap(middle, middle);
  EXPECT_THAT(Seen(second), ElementsAre("Highlight", "Label"));
  EXPECT_THAT(heard, ElementsAre("1"));

  auto& names = Show<UITabSwitchGroup>(R"({"UITabSwitchGroup": {"_switches": ["Food", "Tools"]}, "children": [
    {"name": "Food", "use": "Widgets/NamedTab", "UITabSwitch": {"_uid": "Food"}},
    {"name": "Tools", "use": "Widgets/NamedTab", "UITabSwitch": {"_uid": "Tools"}}]})");
  const Object& food = *names.Owner().Child("Food");
  names.SetSwitch("Food");
  EXPECT_THAT(Seen(food), ElementsAre("Highlight", "Label"));
  names.SetSwitch("Clothes");
  EXPECT_THAT(Seen(food), ElementsAre("Label"));
  names.SetSwitchVisible("Tools", false);
  EXPECT_THAT(Seen(names.Owner()), ElementsAre("Food"));
}

TEST_F(Buttons, AStripUnfoldsForTenSeconds) {
  auto& strip = Show<UIUnfoldButton>(R"({"use": "Widgets/UnfoldButton"})");
  std::vector<UISimpleButton*> buttons;
  for (const char* name : {"Gift", "Film", "Wheel"})
    buttons.push_back(&Show<UISimpleButton>(
        R"({"use": "Controls/IconButton", "UISimpleButton": {}, "name": ")" + std::string(name) + "\"}"));
  const Object& back = *strip.Owner().At("Strip/Back");
  strip.Initialization(buttons);
  strip.OnOpen();
  Play(0.3);
  EXPECT_FALSE(back.IsActive());

  strip.EnableButton(1, true);
  strip.EnableButton(2, true);
  EXPECT_TRUE(strip.IsMain(1));
  EXPECT_EQ(Seen(back).size(), 1u);
  strip.OnOpen();
  Play(0.3);
  EXPECT_EQ(Seen(back).size(), 2u);
  strip.EnableButton(2, true);  // no change, so the strip stays open
  Play(9.5);
  EXPECT_EQ(Seen(back).size(), 2u);
  Play(0.6);
  EXPECT_EQ(Seen(back).size(), 1u);

  strip.SetMain(2);
  EXPECT_TRUE(strip.IsMain(0));
  EXPECT_TRUE(buttons[2]->Owner().IsActive());
}

}  // namespace buttons_test
