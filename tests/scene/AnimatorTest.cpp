#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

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
  main.Find<Group>()->Alpha = 0.5f;  // after the end it is the code's again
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
  animator.SetTrigger("Show");  // nobody hears it
  popup.SetActive(true);
  EXPECT_EQ(animator.State().Name, "Waiting");
  Run(0.1);
  EXPECT_EQ(animator.State().Name, "Waiting");
  animator.SetSpeed(0);
  animator.SetTrigger("Hide");
  Run(1);
  EXPECT_EQ(closer.ended, 1);
}

}  // namespace animator_test
