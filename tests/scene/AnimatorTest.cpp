#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "tests/scene/Authoring.hpp"

namespace animator_test {

using namespace engine;

struct Closer : Component {
  void EndAnimation() { ++ended; }
  int ended = 0;
  OPERATIONS(Closer, EndAnimation)
};
COMPONENT(Closer)

struct PopupAnimation : testing::Test {
  PopupAnimation() {
    main.Add<Group>();
    animator.SetController("Popup");
    Run(1);
  }
  ~PopupAnimation() override { World::Clear(true); }
  static void Run(double seconds) {
    for (double step = std::min(seconds, 0.25); seconds > 0; seconds -= step) {
      clock::Advance(step);
      World::FrameCallbacks();
    }
  }
  float Alpha() const { return main.Find<Group>()->Alpha; }

  Object& popup = Object::Make("Popup");
  Object& main = Object::Make("Main", &popup);
  Closer& closer = popup.Add<Closer>();
  Animator& animator = popup.Add<Animator>();
};

TEST_F(PopupAnimation, FadesInAndOutAndTellsItsEndOnce) {
  animator.SetTrigger("Show");
  Run(0.07);
  EXPECT_GT(Alpha(), 0.2f);
  EXPECT_LT(Alpha(), 0.8f);
  Run(0.2);
  EXPECT_EQ(Alpha(), 1);
  main.Find<Group>()->Alpha = 0.5f;  // after its end a clip leaves the value to code
  Run(0.2);
  EXPECT_EQ(Alpha(), 0.5f);

  animator.SetTrigger("Hide");
  Run(0.05);
  EXPECT_EQ(closer.ended, 0);
  Run(5);
  EXPECT_EQ(Alpha(), 0);
  EXPECT_EQ(closer.ended, 1);
}

TEST_F(PopupAnimation, ACutEndStillComesAndTheEntryStateReturns) {
  animator.SetTrigger("Show");
  Run(1);
  animator.SetTrigger("Hide");
  Run(0.05);
  popup.SetActive(false);
  EXPECT_EQ(closer.ended, 1);
  animator.SetTrigger("Show");  // has no effect while the object is off
  popup.SetActive(true);
  EXPECT_EQ(animator.State().Name, "Waiting");
  Run(0.1);
  EXPECT_EQ(animator.State().Name, "Waiting");
  animator.SetSpeed(0);
  animator.SetTrigger("Hide");
  Run(1);
  EXPECT_EQ(closer.ended, 1);
  popup.SetActive(false);  // before hiding has begun
  EXPECT_EQ(closer.ended, 2);
  popup.SetActive(true);
  animator.SetTrigger("Hide");
  popup.DestroyNow();
  EXPECT_EQ(closer.ended, 2);
}

struct Arms : Component {
  void Step(int foot) { story.push_back("step " + std::to_string(foot)); }
  void Say(const std::string& what) { story.push_back(what); }
  void CanSwitch(bool can) { story.push_back(can ? "free" : "busy"); }
  std::vector<std::string> story;
  OPERATIONS(Arms, Step, Say, CanSwitch)
};
COMPONENT(Arms)

struct ArmsAnimation : Authoring {
  ArmsAnimation() {
    Write("resources/Animators/Arms.json", R"({
      "Parameters": [{"Name": "Tool", "Kind": "Int"}, {"Name": "Pace", "Kind": "Float", "Value": 1},
                     {"Name": "Attack", "Kind": "Trigger"}],
      "Layers": [
        {"States": [{"Name": "Idle", "Tag": "Rest"}, {"Name": "Walk", "Clip": "Walk", "Loop": true, "Speed": 2},
                    {"Name": "Attack", "Clip": "Swing"}],
         "Transitions": [{"To": "Attack", "When": [{"Parameter": "Attack"}]},
                         {"From": "Idle", "To": "Walk", "When": [{"Parameter": "Pace", "Is": "Above", "Value": 3}]},
                         {"From": "Attack", "To": "Idle", "After": 1, "Fade": 1}]},
        {"States": [{"Name": "Hook_st"}, {"Name": "Held", "Clip": "Hold"}],
         "Transitions": [{"From": "Hook_st", "To": "Held", "When": [{"Parameter": "Tool", "Is": "Equal", "Value": 2}]}]}],
      "Clips": [
        {"Name": "Walk", "Length": 1, "Tracks": [{"Path": "Hand", "Field": "Position", "Keys": [[0, 0, 0, 0], [1, 4, 0, 0]]}],
         "Events": [{"Time": 1, "Call": "Step", "Number": 2}, {"Time": 0.5, "Call": "Step", "Number": 1}]},
        {"Name": "Swing", "Length": 1, "Tracks": [{"Path": "Hand", "Field": "Angles", "Keys": [[0, 0, 0, 0], [1, 90, 0, 0]]}],
         "Events": [{"Time": 0, "Call": "CanSwitch", "Number": 0}, {"Time": 0.5, "Call": "Say", "Text": "swish"},
                    {"Time": 1, "Call": "CanSwitch", "Number": 1, "Always": true}]},
        {"Name": "Hold", "Length": 1, "Tracks": [{"Path": "Hand", "Field": "Active", "Keys": [[0, 1], [1, 0]]}]}]})");
    animator.SetController("Arms");
  }
  static void Frame(double seconds) {
    clock::Advance(seconds);
    World::FrameCallbacks();
  }

  Object& body = Object::Make("Body");
  Object& hand = Object::Make("Hand", &body);
  Arms& arms = body.Add<Arms>();
  Animator& animator = body.Add<Animator>();
};

TEST_F(ArmsAnimation, FollowsItsParametersAndCallsWhatIsDue) {
  EXPECT_EQ(animator.State().Tag, "Rest");
  animator.SetFloat("Pace", 4);
  Frame(0.125);
  EXPECT_EQ(hand.LocalPosition().x, 1);
  Frame(0.25);
  Frame(0.25);
  EXPECT_EQ(animator.State().Part, 1.25f);
  EXPECT_THAT(arms.story, testing::ElementsAre("step 1", "step 2"));

  arms.story.clear();
  animator.SetTrigger("Attack");
  Frame(0.25);
  Frame(0.25);
  EXPECT_EQ(animator.ClipName(), "Swing");
  EXPECT_EQ(hand.LocalAngles().x, 45);
  animator.SetTrigger("Attack");
  Frame(0.25);
  EXPECT_THAT(arms.story, testing::ElementsAre("busy", "swish", "free", "busy"));
  Frame(0.25);
  Frame(0.25);
  Frame(0.25);
  EXPECT_EQ(arms.story.back(), "free");
  animator.SetFloat("Pace", 1);
  Frame(0.25);
  EXPECT_EQ(animator.State().Name, "Idle");

  EXPECT_EQ(animator.ClipName(1), "");
  animator.SetInt("Tool", 2);
  Frame(0.25);
  EXPECT_EQ(animator.ClipName(1), "Hold");
  Frame(0.25);
  Frame(0.25);
  EXPECT_TRUE(hand.IsActive());
  Frame(0.25);
  EXPECT_FALSE(hand.IsActive());

  animator.Play("Walk", 40.25f);
  arms.story.clear();
  Frame(0.25);
  EXPECT_THAT(arms.story, testing::ElementsAre("step 1"));
  EXPECT_EQ(animator.State().Part, 40.75f);
  EXPECT_THAT(log, testing::ElementsAre());
}

}  // namespace animator_test
