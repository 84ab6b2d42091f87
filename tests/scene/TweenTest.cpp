#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"

namespace tween_test {

using namespace engine;
using testing::ElementsAre;

class Door : public Component {
 public:
  int opened = 0;
};
COMPONENT(Door)

struct Tweens : testing::Test {
  ~Tweens() override {
    World::Clear(true);
    DropTweens();
    AdvanceTweens();
    clock::Reset();
  }
  static void Pass(double seconds, double frame = 0.125) {
    for (double passed = 0; passed < seconds; passed += frame) {
      clock::Advance(frame);
      AdvanceTweens();
      World::EndFrame();
    }
  }
  Object& object = Object::Make("Door");
  Door& door = object.Add<Door>();
};

TEST_F(Tweens, ReachTheirEndExactlyFromWhereTheyBegin) {
  object.SetAngles({0, 350, 0});
  Tween(object).Turn({0, 45, 0}, 1).Ease(Easing::Linear);
  Tween(object).Move({8, 0, 0}, 1).After(1).Ease(Easing::Linear);
  Pass(0.5);
  EXPECT_NEAR(object.Angles().y, 17.5, 1e-3);
  object.SetPosition({4, 0, 0});
  Pass(1);
  EXPECT_EQ(object.Angles(), glm::vec3(0, 45, 0));
  EXPECT_EQ(object.Position().x, 6);
  Pass(0.5);
  EXPECT_EQ(object.Position(), glm::vec3(8, 0, 0));

  Tween(object).TurnBy({0, 720, 0}, 2).Ease(Easing::Linear);
  Pass(0.25);
  EXPECT_NEAR(object.Angles().y, 135, 1e-3);
  Tween(object).Shake(0.5, 5, 10, 90);
  Pass(0.25);
  EXPECT_NE(object.Position(), glm::vec3(8, 0, 0));
  Pass(0.25);
  EXPECT_EQ(object.Position(), glm::vec3(8, 0, 0));
  for (const auto& [easing, name] : EnumeratorsOf(Easing())) {
    EXPECT_NEAR(Ease(easing, 0), 0, 1e-3) << name;
    EXPECT_NEAR(Ease(easing, 1), 1, 1e-6) << name;
    EXPECT_NEAR(Ease(easing, 0.4999f), Ease(easing, 0.5001f), 0.01) << name;
  }
}

TEST_F(Tweens, StopWhereTheyAreAndEndSilentlyWithTheirTarget) {
  int ends = 0;
  const auto end = [&] { ++ends; };
  const auto start = [&] { return Tween(object).Move({8, 0, 0}, 1).Ease(Easing::Linear).Then(end); };
  start();
  Pass(0.25);
  PauseTweens(object);
  Pass(1);
  ResumeTweens(object);
  Pass(0.25);
  StopTweens(object);
  Pass(1);
  EXPECT_EQ(object.Position().x, 4);
  EXPECT_EQ(ends, 0);
  start().Stop(true);
  EXPECT_EQ(object.Position().x, 8);
  EXPECT_EQ(ends, 1);

  const RunningTween last = start();
  Later(door, 0.5, end);
  Later(0.5, end);
  object.Destroy();
  DropTweens();
  Pass(1);
  EXPECT_FALSE(last.IsRunning());
  EXPECT_EQ(ends, 1);
}

TEST_F(Tweens, KeepTimeWhenTheirEndStartsThemAgain) {
  int rounds = 0;
  const std::function<void()> again = [&] {
    ++rounds;
    Tween(object).Scale(glm::vec3(2), 0.3).Then(again);
  };
  Tween(object).Scale(glm::vec3(2), 0.3).Then(again);
  int loops = 0;
  Repeat(door, 0.3, 0.3, [&] { ++loops; });
  Pass(30, 1 / 64.);
  EXPECT_EQ(rounds, 100);
  EXPECT_EQ(loops, 100);

  int calls = 0;
  const std::function<void()> atOnce = [&] {
    ++calls;
    Later(door, 0, atOnce);
  };
  Later(door, 0, atOnce);
  Pass(1);
  EXPECT_EQ(calls, 8);
}

TEST_F(Tweens, RepeatedCallsMakeUpForLongFrames) {
  std::vector<int> calls;
  int count = 0;
  Repeat(door, 0.0625, 0.05, [&] {
    if (++count == 2) throw AbsentError("ends this call alone");
  });
  Pass(0.25, 0.25);
  EXPECT_EQ(count, 4);
  Pass(0.25, 0.25);
  EXPECT_EQ(count, 9);
  Later(door, 1, [&] { calls.push_back(1); }).RealTime();
  Later(door, 1, [&] { calls.push_back(2); });
  clock::SetScale(0.5);
  Pass(1.5);
  EXPECT_THAT(calls, ElementsAre(1));
  Pass(0.5);
  EXPECT_THAT(calls, ElementsAre(1, 2));
}

TEST_F(Tweens, SequencesRunStepByStepAndBeginAgain) {
  std::vector<std::string> story;
  const auto say = [&](const std::string& what) { return [&story, what] { story.push_back(what); }; };
  Object& lamp = Object::Make("Lamp");
  Sequence(door)
      .Add(Tween(object).Move({8, 0, 0}, 1).Ease(Easing::Linear).Then(say("moved")))
      .With(Tween(lamp).Move({1, 0, 0}, 0.5).Then(say("lamp")))
      .Wait(0.5)
      .Call(say("call"))
      .Add(Tween(object).Move({0, 4, 0}, 0.5).Ease(Easing::Linear))
      .Run()
      .Loop(2)
      .Then(say("end"));
  Pass(0.5);
  EXPECT_EQ(object.Position(), glm::vec3(4, 0, 0));
  Pass(1.25);
  EXPECT_EQ(object.Position(), glm::vec3(4, 2, 0));
  EXPECT_THAT(story, ElementsAre("lamp", "moved", "call"));
  lamp.Destroy();
  Pass(0.5);
  EXPECT_EQ(object.Position(), glm::vec3(2, 0, 0));
  Pass(2);
  EXPECT_EQ(object.Position(), glm::vec3(0, 4, 0));
  EXPECT_THAT(story, ElementsAre("lamp", "moved", "call", "moved", "call", "end"));
}

}  // namespace tween_test
