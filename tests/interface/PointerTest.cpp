#include <gmock/gmock.h>

#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/input/Input.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/interface/Hover.hpp"
#include "engine/physics/Collider.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace pointer_test {

using namespace engine;
using testing::ElementsAre;

std::vector<std::string> heard;

/// Notes all pointer events that reach it.
class Cell : public Component {
 public:
  Ref<PointerEvent> kept;

 private:
  void OnPointerDown(PointerEvent& event) override {
    kept = event;
    Say("down");
  }
  void OnPointerUp(PointerEvent&) override { Say("up"); }
  void OnClick(PointerEvent&) override { Say("click"); }
  void OnDragBegin(PointerEvent&) override { Say("drag"); }
  void OnDrag(PointerEvent&) override {}
  void OnDragEnd(PointerEvent& event) override {
    Say("drop on " + (event.under ? event.under->Name() : "nothing"));
  }
  void Say(const std::string& what) { heard.push_back(Owner().Name() + " " + what); }
};
COMPONENT(Cell)

/// Turns the view: hears drags alone.
class LookArea : public Component {
  void OnDrag(PointerEvent& event) override { heard.push_back("look " + std::to_string(int(event.moved.x))); }
};
COMPONENT(LookArea)

struct PointerTest : TouchedScreen {
  PointerTest() { heard.clear(); }

  /// A square of 100 pixels around a point.
  Object& Add(const std::string& name, const glm::vec2& middle, Object* parent = nullptr) {
    Object& object = Object::Make(name, parent ? parent : canvas);
    object.Add<Image>();
    object.SetPosition({middle, 0});
    return object;
  }
};

TEST_F(PointerTest, EventsGoToTheFrontObjectAndUpToWhoHearsThem) {
  Add("Belt", {200, 200}).Add<Cell>();
  Object& cell = Add("Backpack", {250, 200});
  cell.Add<Cell>();
  Add("Icon", {250, 200}, &cell);
  Frame();
  Press({240, 200});
  Release({245, 200});
  EXPECT_THAT(heard, ElementsAre("Backpack down", "Backpack up", "Backpack click"));

  heard.clear();
  cell.Find<Image>()->TakesPointer = cell.Child("Icon")->Find<Image>()->TakesPointer = false;
  Press({240, 200});
  Release({600, 600});
  EXPECT_THAT(heard, ElementsAre("Belt down", "Belt drag", "Belt up", "Belt drop on nothing"));

  heard.clear();
  Image& ring = *Add("Ring", {230, 200}).Find<Image>();
  ring.SetSprite(FindSprite("ring"));
  ring.HitAlpha = 0.5f;
  Frame();
  EXPECT_EQ(Pointer::ControlsAt({230, 200}).front()->Name(), "Belt");
  EXPECT_EQ(Pointer::ControlsAt({230, 244}).front()->Name(), "Ring");

  canvas->Add<Group>().TakesPointer = false;
  Press({240, 200});
  EXPECT_THAT(heard, ElementsAre());
  EXPECT_FALSE(Pointer::IsOverControl());
}

TEST_F(PointerTest, DropsTellWhatLiesUnderEachFinger) {
  Object &one = Add("One", {200, 200}), &two = Add("Two", {400, 200});
  one.Add<Cell>();
  two.Add<Cell>();
  Frame();
  Press({200, 200}, 0);
  Press({400, 200}, 1);
  const Ref<PointerEvent> first = one.Find<Cell>()->kept, second = two.Find<Cell>()->kept;
  Move({300, 250}, 1);
  EXPECT_EQ(second->moved, glm::vec2(-100, 50));
  EXPECT_EQ(first->moved, glm::vec2(0));
  Frame();
  EXPECT_EQ(second->moved, glm::vec2(0));
  Release({210, 200}, 1);
  Release({204, 200}, 0);
  EXPECT_THAT(heard, ElementsAre("One down", "Two down", "Two drag", "Two up", "Two drop on One", "One up",
                                 "One click"));
  Frame();
  EXPECT_FALSE(first);
  EXPECT_FALSE(second);
}

TEST_F(PointerTest, AFastDragTakesWhatItBeganOn) {
  Add("One", {200, 200}).Add<Cell>();
  Add("Two", {400, 200}).Add<Cell>();
  Frame();
  Input::PressFinger(0, {200, 200}, true);
  Input::MoveFinger(0, {400, 200});
  Frame();
  Release({400, 200});
  EXPECT_THAT(heard, ElementsAre("One down", "One drag", "One up", "One drop on Two"));
}

TEST_F(PointerTest, WhoLosesTheScreenClicksAndDropsNothing) {
  Add("One", {200, 200}).Add<Cell>();
  Add("Two", {400, 200}).Add<Cell>();
  Frame();
  for (const float goal : {200.f, 400.f}) {
    Press({200, 200});
    Move({goal, 200});
    Input::ReleaseAll();
    Frame();
    Frame();
  }
  EXPECT_THAT(heard,
              ElementsAre("One down", "One up", "One down", "One drag", "One up", "One drop on nothing"));
}

TEST_F(PointerTest, TheSecondOfTwoQuickTapsMeansWhatWasThereBefore) {
  Add("Open", {200, 200}).Add<Cell>();
  Add("More", {400, 200}).Add<Cell>();
  Add("World", {540, 360}).Add<Cell>();
  Frame();
  const auto isHeard = [](const glm::vec2& point) {
    Press(point);
    Release(point);
    return !std::exchange(heard, {}).empty();
  };
  EXPECT_TRUE(isHeard({200, 200}));
  EXPECT_TRUE(isHeard({200, 200}));
  Pointer::Renew();  // as when a window opens
  EXPECT_FALSE(isHeard({205, 200}));
  EXPECT_FALSE(isHeard({200, 200}));
  EXPECT_TRUE(isHeard({400, 200}));
  EXPECT_TRUE(isHeard({200, 200}));
  Pointer::Renew();
  Play(0.5);
  EXPECT_TRUE(isHeard({200, 200}));
  Pointer::Renew();
  Window::CaptureMouse(true);
  EXPECT_FALSE(isHeard({540, 360}));  // the pointer went there by itself
  Input::MoveLook({200, 0});
  EXPECT_TRUE(isHeard({540, 360}));  // after a turn the player means what he sees now
  Window::CaptureMouse(false);
}

TEST_F(PointerTest, WhoHoldsOnWhileAWindowClosesMeansWhatIsThereNow) {
  const glm::vec2 cross(800, 500), middle(540, 360);
  Add("Behind", cross).Add<Cell>();
  Add("Sight", middle).Add<Cell>();
  Frame();
  for (const bool isMouse : {false, true}) {
    Play(9);
    Press(cross);
    Release(cross);
    Pointer::Renew();
    heard.clear();
    Press(cross);
    Window::CaptureMouse(isMouse);  // a captured pointer goes to the middle
    Play(0.3);
    EXPECT_THAT(heard, ElementsAre());
    Play(0.3);
    Release(isMouse ? middle : cross);
    const std::string name = isMouse ? "Sight" : "Behind";
    EXPECT_THAT(heard, ElementsAre(name + " down", name + " up", name + " click"));
  }
  Window::CaptureMouse(false);
}

TEST_F(PointerTest, ImpatientTapsMeanNothingNewForAWhile) {
  Add("Open", {200, 200}).Add<Cell>();
  Frame();
  const auto tapFiveTimes = [] {
    int count = 0;
    for (int tap = 0; tap < 5; ++tap) {
      Press({200, 200});
      Release({200, 200});
      count += !std::exchange(heard, {}).empty();
      Pointer::Renew();
      Play(0.2);
    }
    return count;
  };
  Play(9);  // until taps of other tests no longer count
  EXPECT_EQ(tapFiveTimes(), 1);
  EXPECT_EQ(tapFiveTimes(), 1);
}

TEST_F(PointerTest, ASlowMachineClicksNoLongerThanThePlayer) {
  constexpr double kSlow = 0.3;  // seconds for each frame
  const glm::vec2 place(200, 200);
  Add("Improve", place).Add<Cell>();
  Play(9);  // until taps of other tests no longer count
  const auto click = [&] {
    for (const bool down : {true, false}) Input::PressFinger(0, place, down);
  };
  const auto clicksIn = [](int frames, double seconds = kSlow) {
    for (heard.clear(); frames > 0; --frames) Frame(seconds);
    return std::ranges::count(heard, "Improve click");
  };
  int count = 0;
  for (int frame = 0; frame < 20; ++frame) {
    click();
    count += clicksIn(1);
  }
  EXPECT_EQ(count + clicksIn(1), 20) << "one in each frame is never too quick";
  Play(9);
  for (int frame = 0; frame < 20; ++frame) {
    click();
    click();
    clicksIn(1);
  }
  EXPECT_LE(clicksIn(20), 2);

  click();
  click();
  EXPECT_EQ(clicksIn(2), 1);
  Pointer::Renew();  // as when the next level is for sale
  EXPECT_EQ(clicksIn(5), 0);

  Play(9);
  click();
  click();
  Frame(1);  // while something loads
  EXPECT_EQ(clicksIn(5, 0.02), 2);

  Play(9);
  for (const glm::vec2& each : {place, {400, 200}, place, {400, 200}, place})
    for (const bool down : {true, false}) Input::PressFinger(0, each, down);
  EXPECT_EQ(clicksIn(10), 3) << "clicks at different places are all meant";

  Play(9);
  for (const glm::vec2& end : {place, place + glm::vec2(0, 100)}) {
    Input::PressFinger(0, place, true);
    Input::PressFinger(0, end, false);
  }
  clicksIn(5, 0.6);
  EXPECT_EQ(std::ranges::count(heard, "Improve down"), 2) << "a drag is always meant";

  click();
  clicksIn(3);
  Pointer::Renew();  // a window closes by a key, when the click is long over
  click();
  EXPECT_EQ(clicksIn(2), 1);
}

TEST_F(PointerTest, PressesPassThroughWhatOnlyHearsDrags) {
  Add("Island", {200, 200}).Add<Cell>();
  Add("Look", {200, 200}).Add<LookArea>();
  Frame();
  Press({200, 200});
  Release({203, 200});
  Press({200, 200});
  Move({230, 200});
  Release({230, 200});
  EXPECT_THAT(heard,
              ElementsAre("Island down", "Island up", "Island click", "Island down", "look 30", "Island up"));

  heard.clear();
  Add("Panel", {200, 200});
  Frame();
  Press({200, 200});
  Release({200, 200});
  EXPECT_THAT(heard, ElementsAre());
}

TEST_F(PointerTest, PanelsAndCollidersInTheWorldArePressedThroughTheCamera) {
  Object& camera = Object::Make("Camera");
  camera.Add<Camera>();
  camera.SetPosition({0, 10, -5});
  Object& island = Object::Make("Island");
  island.Add<BoxCollider>();
  island.SetPosition({0, 10, 5});
  island.Add<Cell>();
  Object& sign = Copy(TemplateFromText(R"({
    "scale": [0.01, 0.01, 0.01], "Canvas": {"Where": "World"},
    "children": [{"name": "Sign", "Image": {}, "Cell": {}}]})"));
  sign.SetPosition({0, 10, 0});
  const glm::vec2 middle(540, 360);
  Frame();
  Press(middle);
  Release(middle);
  EXPECT_THAT(heard, ElementsAre("Sign down", "Sign up", "Sign click"));
  EXPECT_TRUE(sign.Child("Sign")->Find<Rect>()->Contains(middle + glm::vec2(60, 0)));
  EXPECT_FALSE(sign.Child("Sign")->Find<Rect>()->Contains(middle + glm::vec2(64, 0)));

  heard.clear();
  sign.SetPosition({3, 10, 0});
  Add("Look", middle).Add<LookArea>();
  Frame();
  Press(middle);
  Release(middle);
  EXPECT_THAT(heard, ElementsAre("Island down", "Island up", "Island click"));
}

TEST_F(PointerTest, AListTakesTheFingerFromItsButtons) {
  Object& list = Copy(TemplateFromText(R"({"Image": {}, "Mask": {}, "ScrollArea": {"Content": "Content"},
    "children": [{"name": "Content", "Rect": {"Size": [100, 200], "Position": [0, -50]}}]})"),
                      canvas);
  list.SetPosition({200, 200, 0});
  ScrollArea& area = *list.Find<ScrollArea>();
  Object& content = area.GetContent().Owner();
  Button& button = Add("Button", {200, 200}, &content).Add<Button>();
  int clicks = 0;
  button.Clicked.Add([&] { ++clicks; });
  Frame();
  EXPECT_EQ(area.GetPosition().y, 1);
  Press({200, 200});
  Release({200, 202});
  EXPECT_EQ(clicks, 1);

  Press({200, 180});
  Move({200, 230});
  EXPECT_FLOAT_EQ(area.GetPosition().y, 0.5f);
  Release({200, 230});
  EXPECT_EQ(clicks, 1);
  area.SetPosition({0, 0});
  Frame();
  EXPECT_EQ(content.Position().y, 250);
  EXPECT_TRUE(button.Owner().Find<Rect>()->Contains({200, 299}));
  Press({200, 255});  // the mask hides the upper half of the button
  Release({200, 255});
  EXPECT_EQ(clicks, 1);

  button.Interactable = false;
  button.Press();
  EXPECT_EQ(clicks, 1);
  Input::MovePointer({200, 200});
  Input::MoveWheel(1);
  Frame();
  EXPECT_FLOAT_EQ(area.GetPosition().y, 0.9f);
}

TEST_F(PointerTest, TheMouseRestsOnWhatCanBeClickedAndAFingerDoesNot) {
  Window::CaptureMouse(false);
  Object &cell = Add("Cell", {200, 200}), &area = Add("Area", {400, 200});
  cell.Add<Cell>();
  area.Add<LookArea>();
  Move({20, 20});  // the test before this one may have left the pointer on the cell
  Move({200, 200});
  EXPECT_EQ(Hovered(), &cell);
  Move({400, 200});
  EXPECT_FALSE(Hovered());

  auto& button = Show<Button>(R"({"use": "Controls/Button"})");
  Move({20, 20});
  Move({540, 360});
  EXPECT_EQ(Hovered(), &button.Owner());
  button.Interactable = false;
  Frame();
  EXPECT_FALSE(Hovered());
  button.Interactable = true;
  Move({20, 20});
  EXPECT_FALSE(Hovered());
  Press({540, 360});
  Release({540, 360});
  EXPECT_FALSE(Hovered());
}

TEST_F(PointerTest, SlidersFollowTheFingerAndTheCode) {
  Object& object = Add("Volume", {300, 100});
  Slider& slider = object.Add<Slider>();
  std::vector<float> told;
  slider.Changed.Add([&](float value) { told.push_back(value); });
  slider.SetRange(0, 10);
  slider.SetValue(4);
  slider.SetValue(4);
  slider.SetValue(5, false);
  Frame();
  Press({325, 100});
  Move({900, 100});
  Release({900, 100});
  EXPECT_THAT(told, ElementsAre(4, 7.5f, 10));
}

TEST_F(PointerTest, InputFieldsWriteLettersNotBytes) {
  Object& object = Copy(TemplateFromText(R"({"Image": {}, "InputField": {"MostLetters": 6}})"), canvas);
  object.SetPosition({300, 100, 0});
  InputField& field = *object.Find<InputField>();
  std::vector<std::string> ended;
  field.Ended.Add([&](const std::string& text) { ended.push_back(text); });
  const auto strike = [](Key key) {
    Input::PressKey(key, true);
    Frame();
    Input::PressKey(key, false);
    Frame();
  };
  Frame();
  Press({300, 100});
  Release({300, 100});
  EXPECT_TRUE(InputField::IsTyping());
  Input::Type("Плот");
  Frame();
  strike("Home");
  strike("Delete");
  Input::Type("\tП水");
  Frame();
  strike("End");
  strike("Backspace");
  EXPECT_EQ(field.GetText(), "П水ло");
  Input::Type("1234");
  Frame();
  EXPECT_EQ(field.GetText(), "П水ло12");
  Press({900, 600});
  EXPECT_FALSE(InputField::IsTyping());
  EXPECT_THAT(ended, ElementsAre("П水ло12"));
}

}  // namespace pointer_test
